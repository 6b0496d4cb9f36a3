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
import {clearCaches, clearEverything} from './signOutSteps'

const INVALID_LINK = 'This sign-in link is not valid.'
const OUT_OF_REACH = 'The server could not be reached. Please try again when you are online.'
const SIGN_IN_FAILED = 'You could not be signed in. Please try again.'

/** What the user is told. The reason itself is for the log. */
function messageFor(error: Error) {
  if (error instanceof InvalidMimicLinkError) return INVALID_LINK
  if (error instanceof SessionRefusedError) return error.advice
  const cause = causeOf(error)
  // The provider's own page shows nobody why they are turned away.
  if (isAuth0Error(cause)) return `You could not be signed in: ${cause.error_description}`
  return cause instanceof NoAnswerError && !cause.isInReach ? OUT_OF_REACH : SIGN_IN_FAILED
}

const causeOf = (error: Error) => ('originalError' in error ? error.originalError : undefined)

/** Screens that are being left may fill a cache again while sign-out empties it: once they are gone, empty it again. */
function LeftoverCleaner() {
  const {isAuthenticated} = useAuth0()
  useEffect(() => {
    if (isAuthenticated) return () => void clearCaches()
  }, [isAuthenticated])
  return null
}

/** Turns a sign-in at the identity provider into a signed-in user of the app, and a sign-out into nobody. */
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
    // Somebody whose session could not be resumed has never signed out.
    const {userId: lastUserId} = root.store.getState().auth
    if (!isMimicry && lastUserId && lastUserId !== nextUser.user_id) await clearEverything()

    return () => {
      // First, for whatever the last user's screens still do asks whose turn it is.
      setKernelAuthentication(signedIn(accessToken, nextUser))
      void dialogs.withdraw()
      if (isMimicry) {
        void clearCaches()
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

  /** A sign-out forgets who was signed in last of all. */
  async function isSignOutUnfinished() {
    await root.persistor.settled()
    return Boolean(root.store.getState().auth.userId)
  }

  async function onError(message: string, error: Error) {
    logService.error(message, {errorMessage: error.message, errorType: error.name})
    if (error instanceof LogoutError) return
    // The device still holds what belongs to the user whose session was refused. Any other failure changed nothing.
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
