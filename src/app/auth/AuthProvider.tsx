import {useEffect, useState, type PropsWithChildren} from 'react'

import type {AuthUser} from '@/api-types/people'
import {loadSignedInApp} from '@/app/loadSignedInApp'
import {
  InvalidMimicLinkError,
  isAuth0Error,
  LogoutError,
  NoAnswerError,
  ResumeSessionError,
  SessionRefusedError,
  useAuth0,
  type Identity,
} from '@/identity'
import {setKernelAuthentication, signedIn, withToken} from '@/identity/kernelAuthentication'
import {UserContext} from '@/identity/useAuth'
import {dialogs} from '@/platform/dialogs'
import {logService} from '@/platform/logService'
import root, {resetAppState} from '@/store'
import {authSetJWT, authSetToken} from '@/store/auth'
import {useAppDispatch} from '@/store/hooks'
import {dismissToast, displayToast} from '@/store/toast'

import {Auth0RNProvider} from './Auth0RNProvider'
import {fetchUserByToken, noAnswer, setReduxAuthenticationData} from './signInSteps'
import {clearEverything, clearSession, forgetSearches} from './signOutSteps'

const INVALID_LINK = 'This sign-in link is not valid.'
const OUT_OF_REACH = 'The server could not be reached. Please try again when you are online.'
const SIGN_IN_FAILED = 'You could not be signed in. Please try again.'

/** Returns the message for the user. The log gets the error itself. */
function messageFor(error: Error) {
  if (error instanceof SessionRefusedError) return error.advice
  const cause = causeOf(error)
  if (cause instanceof InvalidMimicLinkError) return INVALID_LINK
  // The identity provider's own page doesn't tell users why it refuses them, so this message does.
  if (isAuth0Error(cause)) return `You could not be signed in: ${cause.error_description}`
  return cause instanceof NoAnswerError && !cause.isInReach ? OUT_OF_REACH : SIGN_IN_FAILED
}

const causeOf = (error: Error) => ('originalError' in error ? error.originalError : error)

/** Empties the caches again after a sign-out, because the last screens may have filled them once more. */
function LeftoverCleaner() {
  const {isAuthenticated} = useAuth0()
  useEffect(() => {
    if (isAuthenticated) return () => void clearSession()
  }, [isAuthenticated])
  return null
}

/** Signs a user in to the app after the identity provider has accepted them, and signs them out again. */
export function AuthProvider({children}: PropsWithChildren) {
  const dispatch = useAppDispatch()
  const [user, setUser] = useState<AuthUser>()

  async function onLogin({userId}: Identity, accessToken: string, _idToken: string, isMimicry: boolean) {
    const [record] = await Promise.all([
      fetchUserByToken(accessToken, userId),
      loadSignedInApp().catch(noAnswer),
    ])
    const nextUser = {...record, _spoofed: isMimicry}
    if (!nextUser.company) throw new Error('The user record has no company')
    // If the last session could not be resumed, its user has never signed out, and their data is still on the device.
    const {userId: lastUserId} = root.store.getState().auth
    if (!isMimicry && lastUserId && lastUserId !== nextUser.user_id) await clearEverything()

    return () => {
      // Must come first: unfinished work of the last user's screens checks here whether that user is still signed in.
      setKernelAuthentication(signedIn(accessToken, nextUser))
      void dialogs.withdraw()
      if (isMimicry) {
        void clearSession()
        void forgetSearches()
        dispatch(resetAppState())
      }
      dispatch(dismissToast())
      setReduxAuthenticationData(dispatch, {accessToken, user: nextUser})
      setUser(nextUser)
    }
  }

  function onRenewal(accessToken: string) {
    setKernelAuthentication(withToken(accessToken))
    dispatch(authSetToken(accessToken))
    dispatch(authSetJWT(accessToken))
  }

  async function onLogout() {
    setUser(undefined)
    await clearEverything()
  }

  /** Whether the last sign-out was cut short. If so, the user's id is still stored: the last step removes it. */
  async function isSignOutUnfinished() {
    await root.persistor.settled()
    return Boolean(root.store.getState().auth.userId)
  }

  async function onError(message: string, error: Error) {
    logService.error(message, {errorMessage: error.message, errorType: error.name})
    if (error instanceof LogoutError) return
    // After a refused session, its user's data is still on the device and must go. Other failures have changed nothing.
    if (error instanceof ResumeSessionError && !(causeOf(error) instanceof NoAnswerError)) await onLogout()
    dispatch(displayToast(messageFor(error), 'error'))
  }

  return (
    <Auth0RNProvider
      onLogin={onLogin}
      onRenewal={onRenewal}
      onLogout={onLogout}
      isSignOutUnfinished={isSignOutUnfinished}
      onError={onError}
    >
      <UserContext.Provider value={user}>{children}</UserContext.Provider>
      <LeftoverCleaner />
    </Auth0RNProvider>
  )
}
