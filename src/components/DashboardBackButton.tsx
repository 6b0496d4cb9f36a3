import {HeaderBackButton} from '@react-navigation/elements'
import {useNavigation} from '@react-navigation/native'
import {StyleSheet} from 'react-native'

import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

/** The back button for headers that get none from their navigator. */
export function DashboardBackButton({onPress}: {onPress?: () => void}) {
  const navigation = useNavigation()
  const {colors} = useAppTheme()
  return (
    <HeaderBackButton
      displayMode="minimal"
      tintColor={colors.primary}
      style={styles.button}
      onPress={onPress ?? (() => navigation.goBack())}
    />
  )
}

const styles = StyleSheet.create({
  button: {justifyContent: 'center', minWidth: 48, minHeight: 48, marginHorizontal: 4},
})
