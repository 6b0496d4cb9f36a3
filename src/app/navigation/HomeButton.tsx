import {useSyncExternalStore} from 'react'
import {StyleSheet} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {useActivityContext} from '@/components/ActivityProvider'
import {Icon} from '@/components/Icon'
import type {navRef} from '@/components/navRef'
import {useFooterHeight} from '@/components/ScreenFooter'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

/** Screens without the home button: the dashboard itself, and screens with their own buttons at the same place. */
const WITHOUT_BUTTON = ['Dashboard', 'Assets', 'BleGateway', 'Review', 'Scanner', 'AssetAdded']

type Props = {navigation: typeof navRef}

/** Returns the name of the focused route, or undefined while the tabs are shown: they have their own way home. */
function useRouteToLeave(navigation: Props['navigation']) {
  const subscribe = (onChange: () => void) => {
    const subscriptions = [
      navigation.addListener('state', onChange),
      navigation.addListener('ready', onChange),
    ]
    return () => subscriptions.forEach(unsubscribe => unsubscribe())
  }
  return useSyncExternalStore(subscribe, () => {
    if (!navigation.isReady() || navigation.getRootState()?.routes.at(-1)?.name === 'AppTabs')
      return undefined
    return navigation.getCurrentRoute()?.name
  })
}

/** Leads from any screen back to the dashboard. It is hidden while the user touches the screen or types. */
export function HomeButton({navigation}: Props) {
  const {isScrolling, isKeyboardOpen} = useActivityContext()
  const {colors} = useAppTheme()
  const footerHeight = useFooterHeight()
  const from = useRouteToLeave(navigation)
  if (!from || WITHOUT_BUTTON.includes(from) || isScrolling || isKeyboardOpen) return null

  const goHome = () => {
    AnalyticsEventCatalog.events.homeButton.touch({from})
    navigation.reset({index: 0, routes: [{name: 'DrawerStack', params: {screen: 'Dashboard'}}]})
  }
  return (
    <Icon
      name="ri-home-4-line"
      size={36}
      color={colors.surface}
      containerStyle={[
        styles.button,
        {bottom: Math.max(40, footerHeight + 16), backgroundColor: colors.onSurface},
      ]}
      onPress={goHome}
      accessibilityLabel="Home"
      testID="home-button"
    />
  )
}

export default HomeButton

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    left: 20,
    zIndex: 100,
    padding: 12,
    borderRadius: 50,
    opacity: 0.7,
  },
})
