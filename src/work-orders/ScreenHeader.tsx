import {Header} from '@/ui-kit/Header'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

type Props = {
  title: string
  navigation: {goBack: () => void}
  /** Offers to begin a new one of what the screen lists. */
  onPressNew?: () => void
}

/** The kit's header in the colours of the theme. */
export function ScreenHeader({title, navigation, onPressNew}: Props) {
  const {colors} = useAppTheme()
  const ground = {backgroundColor: colors.background}
  return (
    <Header
      leftActionTitle="Back"
      leftActionIconName="chevron-left"
      leftActionOnPress={navigation.goBack}
      title={title}
      titleStyle={{color: colors.onSurface}}
      rightActionTitle={onPressNew && 'New'}
      rightActionTitleStyle={{marginRight: 10}}
      rightActionOnPress={onPressNew}
      wrapperStyle={[ground, {borderBottomColor: colors.outlineVariant}]}
      containerStyle={[ground, {paddingTop: 0}]}
    />
  )
}
