import {NavigationContainer} from '@react-navigation/native'
import {useLayoutEffect, useRef} from 'react'
import {SafeAreaProvider} from 'react-native-safe-area-context'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {heapEvent} from '@/analytics/heapEvent'
import {navRef} from '@/components/navRef'
import StoreToast from '@/components/Toast'
import {analytics} from '@/platform/analytics'
import {logService} from '@/platform/logService'
import {TIME_CARDS_ALL_PAY_PERIODS} from '@/time-cards/routes'
import {guardLastPress} from '@/ui-kit/DoubleTapGuard'
import {ModalLayer} from '@/ui-kit/modals/ModalLayer'
import {useNavigationTheme} from '@/ui-kit/theme/useNavigationTheme'

import {HomeButton} from './HomeButton'
import {RootStack} from './RootStack'
import {UploadsSheet} from './UploadsSheet'

/** Reports each page that the user opens to the analytics. Changes within a page are not reported. */
function usePageTracking() {
  const previousRoute = useRef<string>(undefined)
  return () => {
    const from = previousRoute.current
    if (from === TIME_CARDS_ALL_PAY_PERIODS) heapEvent('AmbrelApp - Employee Day View - Click - Back')
    const to = navRef.getCurrentRoute()?.name
    if (!to) return
    if (to !== from) AnalyticsEventCatalog.trackPageChange({from, to})
    previousRoute.current = to
  }
}

function useViewTracking() {
  // A normal effect would end after the container has gone, and the log service would go on watching that container.
  useLayoutEffect(() => () => logService.stopTrackingViews(navRef.current), [])
  return () => logService.startTrackingViews(navRef.current)
}

/** Draws the screens, and what is shown above all of them. */
function Routes() {
  const theme = useNavigationTheme()
  const trackPage = usePageTracking()
  const trackViews = useViewTracking()

  return (
    <NavigationContainer
      ref={navRef}
      theme={theme}
      documentTitle={{formatter: () => 'Ambrel'}}
      onReady={() => {
        trackViews()
        trackPage()
      }}
      onStateChange={() => {
        guardLastPress()
        trackPage()
      }}
    >
      <StoreToast />
      {/* Measures the insets again: below a banner, a screen has no status bar to keep clear of. */}
      <SafeAreaProvider>
        <ModalLayer>
          <RootStack />
          <HomeButton navigation={navRef} />
          <UploadsSheet />
        </ModalLayer>
      </SafeAreaProvider>
    </NavigationContainer>
  )
}

export default analytics.withNavigationCapture(Routes, navRef)
