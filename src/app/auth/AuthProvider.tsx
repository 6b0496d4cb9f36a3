import {useEffect, useState, type PropsWithChildren} from 'react'

import type {AuthUser} from '@/api-types/people'
import {
  InvalidMimicLinkError,
  LoginError,
  LogoutError,
  NoAnswerError,
  ResumeSessionError,
  useAuth0,
  type Identity,
} from '@/app/identity'
import {navRef} from '@/app/navigation/navRef'
import {logService} from '@/platform/logService'
import {resetAppState} from '@/store'
import {authSetJWT, authSetToken} from '@/store/auth'
import {useAppDispatch} from '@/store/hooks'
import {dismissToast, displayToast} from '@/store/toast'

import {Auth0RNProvider} from './Auth0RNProvider'
import {setKernelAuthentication, signedIn, withToken} from './kernelAuthentication'
import {fetchUserByToken, setReduxAuthenticationData} from './signInSteps'
import {clearCaches, clearEverything} from './signOutSteps'
import {AuthSetupContext, UserContext} from './useAuth'

/** Leaves every open screen for this one. */
function resetNavigation(route: {name: string; params?: object}) {
  if (navRef.isReady()) navRef.reset({index: 0, routes: [route]})
}

const isOnLogin = () => !navRef.isReady() || navRef.getRootState()?.routes[0].name === 'Login'

const INVALID_LINK = 'This sign-in link is not valid.'
const OUT_OF_REACH = 'The server could not be reached. Please try again when you are online.'
const SIGN_IN_FAILED = 'You could not be signed in. Please try again.'

/** What the user is told. The reason itself is for the log. */
function messageFor(error: Error) {
  if (error instanceof InvalidMimicLinkError) return INVALID_LINK
  return isOutOfReach(error) ? OUT_OF_REACH : SIGN_IN_FAILED
}

const isOutOfReach = (error: Error) =>
  (error instanceof LoginError || error instanceof ResumeSessionError) &&
  error.originalError instanceof NoAnswerError

/**
 * Screens are rebuilt with each sign-in and sign-out. Those of the user who has just left may have filled a cache
 * again while it was being emptied.
 */
function LeftoverCleaner() {
  const {isAuthenticated} = useAuth0()
  useEffect(() => {
    if (!isAuthenticated) void clearCaches()
  }, [isAuthenticated])
  return null
}

/** Turns a sign-in at the identity provider into a signed-in user of the app, and a sign-out into nobody. */
export function AuthProvider({children}: PropsWithChildren) {
  const dispatch = useAppDispatch()
  const [user, setUser] = useState<AuthUser>()
  const [isAuthSetupInProgress, setIsAuthSetupInProgress] = useState(false)

  async function onLogin(
    _identity: Identity,
    accessToken: string,
    _idToken: string,
    isMimicry: boolean,
    startSession?: () => Promise<void>,
  ) {
    const nextUser = {...(await fetchUserByToken(accessToken)), _spoofed: isMimicry}
    if (!nextUser.company) throw new Error('The user record has no company')
    await startSession?.()

    if (isMimicry) {
      await clearCaches()
      if (!isOnLogin()) resetNavigation({name: 'DrawerStack', params: {screen: 'Dashboard'}})
      dispatch(resetAppState())
    }
    dispatch(dismissToast())
    setReduxAuthenticationData(dispatch, {accessToken, user: nextUser})
    setUser(nextUser)
    setKernelAuthentication(signedIn(accessToken, nextUser))
  }

  function onRenewal(accessToken: string) {
    setKernelAuthentication(withToken(accessToken))
    dispatch(authSetToken(accessToken))
    dispatch(authSetJWT(accessToken))
  }

  async function onLogout() {
    setIsAuthSetupInProgress(true)
    setUser(undefined)
    await clearEverything()
    resetNavigation({name: 'Login'})
    setIsAuthSetupInProgress(false)
  }

  async function onError(message: string, error: Error) {
    logService.error(message, {errorMessage: error.message, errorType: error.name})
    if (error instanceof LogoutError) return
    const isSessionRunning = user !== undefined
    const isWorthKeeping = isOutOfReach(error) || error instanceof InvalidMimicLinkError
    if (!isSessionRunning && !isWorthKeeping) await onLogout()
    dispatch(displayToast(messageFor(error), 'error'))
  }

  return (
    <Auth0RNProvider onLogin={onLogin} onRenewal={onRenewal} onLogout={onLogout} onError={onError}>
      <AuthSetupContext.Provider value={isAuthSetupInProgress}>
        <UserContext.Provider value={user}>{children}</UserContext.Provider>
      </AuthSetupContext.Provider>
      <LeftoverCleaner />
    </Auth0RNProvider>
  )
}
