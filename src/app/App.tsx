import {LogBox} from 'react-native'
import {SafeAreaProvider} from 'react-native-safe-area-context'
import {Provider as StoreProvider} from 'react-redux'

import {AuthProvider} from '@/app/auth/AuthProvider'
import {datadogConfig, initializeDatadog} from '@/app/datadog'
import {codePushOptions} from '@/app/updates/codePushOptions'
import {ActivityProvider} from '@/components/ActivityProvider'
import {ErrorBoundary} from '@/components/ErrorBoundary'
import {LocationProvider} from '@/components/location/LocationProvider'
import {LaunchDarklyProvider} from '@/flags/LaunchDarklyProvider'
import {useIdentity} from '@/identity'
import {createFlagClient} from '@/platform/flags'
import {logService} from '@/platform/logService'
import {messaging} from '@/platform/messaging'
import {updates} from '@/platform/updates'
import root from '@/store'
import {firstMetrics} from '@/ui-kit/insets'
import {ThemeManager} from '@/ui-kit/theme/ThemeManager'

import {signedInApp} from './loadSignedInApp'
import {SignedOutApp} from './SignedOutApp'

LogBox.ignoreAllLogs()
void initializeDatadog()
messaging.logEvent('AmbrelApp - Mobile App - Load - App').catch(() => {})
const flagClient = createFlagClient()

function Screens() {
  // Somebody else begins anew, with nothing of the last user's on the screen.
  const userId = useIdentity()?.userId
  return userId && signedInApp ? <signedInApp.SignedInApp key={userId} /> : <SignedOutApp />
}

/**
 * What has to run before anybody has signed in. The first screen waits for all of it: whatever can wait for the
 * sign-in has its place in SignedInApp. The order counts: each provider may use only those around it.
 */
export function App() {
  return (
    <logService.Provider config={datadogConfig}>
      <SafeAreaProvider initialMetrics={firstMetrics}>
        <ThemeManager>
          <ActivityProvider>
            <ErrorBoundary>
              <LocationProvider>
                <StoreProvider store={root.store}>
                  <AuthProvider>
                    <LaunchDarklyProvider client={flagClient}>
                      <Screens />
                    </LaunchDarklyProvider>
                  </AuthProvider>
                </StoreProvider>
              </LocationProvider>
            </ErrorBoundary>
          </ActivityProvider>
        </ThemeManager>
      </SafeAreaProvider>
    </logService.Provider>
  )
}

export default updates.withUpdates(codePushOptions, App)
