import {HeaderBackButton} from '@react-navigation/elements'
import {useNavigation} from '@react-navigation/native'

import {useAppTheme} from '@/app/theme/useAppTheme'

/** The back button of headers that their navigator gives none. */
export function DashboardBackButton({onPress}: {onPress?: () => void}) {
  const navigation = useNavigation()
  const {colors} = useAppTheme()
  return (
    <HeaderBackButton
      displayMode="minimal"
      tintColor={colors.primary}
      onPress={onPress ?? (() => navigation.goBack())}
    />
  )
}

export default DashboardBackButton
