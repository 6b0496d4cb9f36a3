import {useEffect} from 'react'
import {SafeAreaProvider} from 'react-native-safe-area-context'

import {loadSignedInApp} from '@/app/loadSignedInApp'
import {Login} from '@/app/login/Login'
import ConnectedLoadingIndicator from '@/components/ConnectedLoadingIndicator'
import {OfflineBanner} from '@/components/OfflineBanner'
import {whenIdle} from '@/components/whenIdle'
import {useAppSelector} from '@/store/hooks'

/** Shows messages. Loads its code with the first one, because animations would delay the login screen. */
function StoreToast() {
  const hasMessage = useAppSelector(state => state.toast.isVisible)
  if (!hasMessage) return null
  // eslint-disable-next-line @typescript-eslint/no-require-imports
  const {default: Toast} = require('@/components/Toast')
  return <Toast />
}

/** The login screen. It has no navigation: there is nowhere to go yet, and loading the navigation takes long. */
export function SignedOutApp() {
  useEffect(() => {
    // Waits until this screen is drawn. If loading fails, the sign-in tries again and tells the user.
    requestAnimationFrame(() => whenIdle(() => loadSignedInApp().catch(() => {})))
  }, [])

  return (
    <>
      <OfflineBanner />
      <StoreToast />
      {/* Measures the insets again: below the offline banner, a screen has no status bar to keep clear of. */}
      <SafeAreaProvider>
        <Login />
      </SafeAreaProvider>
      <ConnectedLoadingIndicator hasExit={false} />
    </>
  )
}
