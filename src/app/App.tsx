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
  // The screens start anew when another user takes over, so that they show nothing of the last user.
  const userId = useIdentity()?.userId
  return userId && signedInApp ? <signedInApp.SignedInApp key={userId} /> : <SignedOutApp />
}

/**
 * The providers that the app needs before the sign-in. The login screen waits for all of them, so put whatever can wait
 * into SignedInApp. The order matters: a provider can use only the providers around it.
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
