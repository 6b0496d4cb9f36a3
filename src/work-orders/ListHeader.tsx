import {useAppTheme} from '@/app/theme/useAppTheme'
import {Header} from '@/ui-kit/Header'

type Props = {title: string; navigation: {goBack: () => void}; onPressNew: () => void}

/** The way back, what is listed, and the way to a new one. */
export function ListHeader({title, navigation, onPressNew}: Props) {
  const {colors} = useAppTheme()
  const surface = {backgroundColor: colors.surface}
  return (
    <Header
      leftActionTitle="Back"
      leftActionIconName="chevron-left"
      leftActionOnPress={navigation.goBack}
      title={title}
      titleStyle={{color: colors.onSurface}}
      rightActionTitle="New"
      rightActionTitleStyle={{marginRight: 10}}
      rightActionOnPress={onPressNew}
      wrapperStyle={[surface, {borderBottomColor: colors.outlineVariant}]}
      containerStyle={surface}
    />
  )
}
