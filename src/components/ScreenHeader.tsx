import {Header} from '@/ui-kit/Header'
import {useSurface} from '@/ui-kit/surface'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

type Props = {
  title: string
  subtitle?: string
  navigation: {goBack: () => void}
  /** The button at the right end. */
  action?: {title: string; onPress: () => void; isDestructive?: boolean}
}

const SHORT_TITLE = 10

/** The header of `@/ui-kit`, in the colours of the theme. */
export function ScreenHeader({title, subtitle, navigation, action}: Props) {
  const {colors} = useAppTheme()
  const {negative} = useSurface()
  const ground = {backgroundColor: colors.background}
  // Both sides take the same share, so that the title stays in the middle.
  const share = action && action.title.length > SHORT_TITLE ? {flex: 2} : undefined
  return (
    <Header
      leftActionTitle="Back"
      leftActionIconName="chevron-left"
      leftActionOnPress={navigation.goBack}
      leftActionContainerStyle={share}
      title={title}
      titleStyle={{color: colors.onSurface}}
      subtitle={subtitle}
      rightActionTitle={action?.title}
      rightActionTitleStyle={[{marginRight: 10}, action?.isDestructive && {color: negative}]}
      rightActionOnPress={action?.onPress}
      rightActionContainerStyle={share}
      wrapperStyle={[ground, {borderBottomColor: colors.outlineVariant}]}
      containerStyle={[ground, {paddingTop: 0}]}
    />
  )
}
