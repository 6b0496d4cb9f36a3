import {DrawerItem} from '@react-navigation/drawer'

import {useLogout} from '@/app/auth/useLogout'

import {DrawerLabel} from './DrawerLabel'

export function LogoutLabel() {
  const logout = useLogout()
  return (
    <DrawerItem
      label={({color}) => <DrawerLabel title="Logout" color={color} />}
      onPress={() => void logout()}
      testID="logout-label"
    />
  )
}

export default LogoutLabel
