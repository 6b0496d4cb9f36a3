import {BottomSheetModalProvider} from '@gorhom/bottom-sheet'
import {QueryClientProvider} from '@tanstack/react-query'
import {LogBox} from 'react-native'
import {GestureHandlerRootView} from 'react-native-gesture-handler'
import {SafeAreaProvider} from 'react-native-safe-area-context'
import {Provider as StoreProvider} from 'react-redux'

import {HeapSetup} from '@/app/analytics/HeapSetup'
import {AuthProvider} from '@/app/auth/AuthProvider'
import {ActivityProvider} from '@/app/components/ActivityProvider'
import ConnectedLoadingIndicator from '@/app/components/ConnectedLoadingIndicator'
import {ErrorBoundary} from '@/app/components/ErrorBoundary'
import {OfflineBanner} from '@/app/components/OfflineBanner'
import {datadogConfig, initializeDatadog} from '@/app/datadog'
import {LaunchDarklyProvider} from '@/app/flags/LaunchDarklyProvider'
import {ApolloProvider} from '@/app/graphql/ApolloProvider'
import Routes from '@/app/navigation/Routes'
import {queryClient} from '@/app/queryClient'
import {ServiceProviders} from '@/app/services/ServiceProviders'
import {TopicsProvider} from '@/app/services/TopicsProvider'
import {ThemeManager} from '@/app/theme/ThemeManager'
import {codePushOptions} from '@/app/updates/codePushOptions'
import {createFlagClient} from '@/platform/flags'
import {logService} from '@/platform/logService'
import {messaging} from '@/platform/messaging'
import {updates} from '@/platform/updates'
import root from '@/store'
import {LocationProvider} from '@/time-cards/location/LocationProvider'
import {LocationTracker} from '@/time-cards/location/LocationTracker'
import {Toast, ToastProvider} from '@/ui-kit'
import {SnackbarProvider} from '@/uploads/SnackbarProvider'

LogBox.ignoreAllLogs()
void initializeDatadog()
messaging.logEvent('AmbrelApp - Mobile App - Load - App').catch(() => {})
const flagClient = createFlagClient()

/**
 * Everything on the screen lies inside these providers. Their order counts: each may use only those around it.
 * A feature that serves the whole app takes one line here.
 */
export function App() {
  return (
    <logService.Provider config={datadogConfig}>
      <GestureHandlerRootView style={{flex: 1}}>
        <SafeAreaProvider>
          <ThemeManager>
            <ActivityProvider>
              <ErrorBoundary>
                <QueryClientProvider client={queryClient}>
                  <ToastProvider>
                    <SnackbarProvider>
                      <LocationProvider>
                        <StoreProvider store={root.store}>
                          <AuthProvider>
                            <LaunchDarklyProvider client={flagClient}>
                              <ApolloProvider>
                                <ServiceProviders>
                                  <TopicsProvider>
                                    <BottomSheetModalProvider>
                                      <HeapSetup>
                                        <OfflineBanner />
                                        <Routes />
                                        <Toast />
                                        <ConnectedLoadingIndicator />
                                      </HeapSetup>
                                    </BottomSheetModalProvider>
                                  </TopicsProvider>
                                </ServiceProviders>
                              </ApolloProvider>
                            </LaunchDarklyProvider>
                            <LocationTracker />
                          </AuthProvider>
                        </StoreProvider>
                      </LocationProvider>
                    </SnackbarProvider>
                  </ToastProvider>
                </QueryClientProvider>
              </ErrorBoundary>
            </ActivityProvider>
          </ThemeManager>
        </SafeAreaProvider>
      </GestureHandlerRootView>
    </logService.Provider>
  )
}

export default updates.withUpdates(codePushOptions, App)
