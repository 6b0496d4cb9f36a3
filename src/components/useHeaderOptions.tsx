import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {DashboardBackButton} from './DashboardBackButton'

/** Returns the options for a stack whose screens keep the navigator's own header. */
export function useHeaderOptions() {
  const {colors, fonts} = useAppTheme()
  return {
    headerShadowVisible: false,
    headerStyle: {backgroundColor: colors.background},
    headerTitleStyle: fonts.titleLarge,
    headerLeft: () => <DashboardBackButton />,
  }
}
