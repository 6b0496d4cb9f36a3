import {QueryClientProvider} from '@tanstack/react-query'
import {GestureHandlerRootView} from 'react-native-gesture-handler'
import {PaperProvider} from 'react-native-paper'

import {HeapSetup} from '@/analytics/HeapSetup'
import {queryClient} from '@/api/cache/queryClient'
import {ApolloProvider} from '@/api/graphql/ApolloProvider'
import {initKernel} from '@/api/request/Kernel'
import Routes from '@/app/navigation/Routes'
import {ServiceProviders} from '@/app/services/ServiceProviders'
import {TopicsProvider} from '@/app/services/TopicsProvider'
import {BluetoothProvider} from '@/bluetooth/BluetoothProvider'
import ConnectedLoadingIndicator from '@/components/ConnectedLoadingIndicator'
import {OfflineBanner} from '@/components/OfflineBanner'
import {LocationTracker} from '@/time-cards/clock-in/LocationTracker'
import {DoubleTapGuard} from '@/ui-kit/DoubleTapGuard'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {Toast} from '@/ui-kit/toast/Toast'
import {ToastProvider} from '@/ui-kit/toast/ToastProvider'
import {SnackbarProvider} from '@/uploads/SnackbarProvider'
import {WorkOrderUploadsProvider} from '@/uploads/WorkOrderUploadsProvider'
import {AnswerSync} from '@/work-orders/task-lists/AnswerSync'

initKernel()

/**
 * All screens of a signed-in user, inside the providers that they need. The order matters: a provider can use only the
 * providers around it. A feature that serves the whole app gets one line here.
 */
export function SignedInApp() {
  const theme = useAppTheme()
  return (
    <GestureHandlerRootView style={{flex: 1}}>
      <DoubleTapGuard>
        <PaperProvider theme={theme}>
          <QueryClientProvider client={queryClient}>
            <ToastProvider>
              <SnackbarProvider>
                <WorkOrderUploadsProvider>
                  <ApolloProvider>
                    <ServiceProviders>
                      <TopicsProvider>
                        <HeapSetup>
                          <OfflineBanner />
                          <BluetoothProvider>
                            <Routes />
                          </BluetoothProvider>
                          <Toast />
                          <ConnectedLoadingIndicator />
                        </HeapSetup>
                      </TopicsProvider>
                    </ServiceProviders>
                  </ApolloProvider>
                </WorkOrderUploadsProvider>
                <LocationTracker />
                <AnswerSync />
              </SnackbarProvider>
            </ToastProvider>
          </QueryClientProvider>
        </PaperProvider>
      </DoubleTapGuard>
    </GestureHandlerRootView>
  )
}
