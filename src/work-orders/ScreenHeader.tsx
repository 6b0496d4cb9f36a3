import {Header} from '@/ui-kit/Header'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

type Props = {
  title: string
  subtitle?: string
  navigation: {goBack: () => void}
  /** What can be done here, at the right end. */
  action?: {title: string; onPress: () => void}
}

/** The kit's header in the colours of the theme. */
export function ScreenHeader({title, subtitle, navigation, action}: Props) {
  const {colors} = useAppTheme()
  const ground = {backgroundColor: colors.background}
  return (
    <Header
      leftActionTitle="Back"
      leftActionIconName="chevron-left"
      leftActionOnPress={navigation.goBack}
      title={title}
      titleStyle={{color: colors.onSurface}}
      subtitle={subtitle}
      rightActionTitle={action?.title}
      rightActionTitleStyle={{marginRight: 10}}
      rightActionOnPress={action?.onPress}
      wrapperStyle={[ground, {borderBottomColor: colors.outlineVariant}]}
      containerStyle={[ground, {paddingTop: 0}]}
    />
  )
}
