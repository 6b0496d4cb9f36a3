import {useEffect} from 'react'
import {SafeAreaProvider} from 'react-native-safe-area-context'

import {loadSignedInApp} from '@/app/loadSignedInApp'
import {Login} from '@/app/login/Login'
import ConnectedLoadingIndicator from '@/components/ConnectedLoadingIndicator'
import {OfflineBanner} from '@/components/OfflineBanner'
import {whenIdle} from '@/components/whenIdle'
import {useAppSelector} from '@/store/hooks'

/** Its code is read with the first message: what it takes to animate one would hold up the login screen. */
function StoreToast() {
  const hasMessage = useAppSelector(state => state.toast.isVisible)
  if (!hasMessage) return null
  // eslint-disable-next-line @typescript-eslint/no-require-imports
  const {default: Toast} = require('@/components/Toast')
  return <Toast />
}

/** The first thing that anybody sees. It has no navigation: there is nowhere to go yet, and that is a lot to wait for. */
export function SignedOutApp() {
  useEffect(() => {
    // Not before this screen is drawn. Should it fail, the sign-in tries again and tells the user.
    requestAnimationFrame(() => whenIdle(() => loadSignedInApp().catch(() => {})))
  }, [])

  return (
    <>
      <OfflineBanner />
      <StoreToast />
      {/* Measures the insets anew: below a banner there is no status bar to keep clear of. */}
      <SafeAreaProvider>
        <Login />
      </SafeAreaProvider>
      <ConnectedLoadingIndicator hasExit={false} />
    </>
  )
}
