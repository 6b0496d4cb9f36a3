import {DrawerItem} from '@react-navigation/drawer'

import {useAuth} from '@/identity/useAuth'

import {DrawerLabel} from './DrawerLabel'

export function LogoutLabel() {
  const {logout} = useAuth()
  return (
    <DrawerItem
      label={({color}) => <DrawerLabel title="Logout" color={color} />}
      onPress={() => void logout()}
      testID="logout-label"
    />
  )
}

export default LogoutLabel
