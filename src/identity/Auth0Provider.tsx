import {useEffect, useEffectEvent, useMemo, useRef, useState, type PropsWithChildren} from 'react'

import {isEmptyOrFail} from '@/config/deviceStore'
import {setTokenSource} from '@/kernel/freshToken'
import {dialogs} from '@/platform/dialogs'
import {links} from '@/platform/links'
import {IdleTimeoutError} from '@/platform/withIdleTimeout'

import {Auth0Context} from './Auth0Context'
import {createAuth0Service} from './auth0Service'
import {
  InvalidMimicLinkError,
  isUserCancellationAuth0Error,
  LoginError,
  LogoutError,
  NoAnswerError,
  ResumeSessionError,
  SessionOverError,
} from './errors'
import {isMimicSession, tryExtractIdentity, type Identity} from './extractIdentity'
import {IdentityProvider} from './IdentityProvider'
import {setKernelAuthentication, signedOut} from './kernelAuthentication'
import {isMimicLink} from './mimicLinks'
import {useMimicLinkHandler} from './useMimicLinkHandler'
import {useOnReconnect} from './useOnReconnect'
import {useTokenRenewal} from './useTokenRenewal'

type Tokens = {accessToken: string; idToken: string}

/**
 * Whether nobody has signed in since the app was installed. An iPhone keeps the tokens when the app is deleted, but not
 * the device store. Any entry counts, because the user stays signed in whatever an earlier version has stored. While the
 * store can't be read, somebody may be signed in.
 */
const isNewlyInstalled = () => isEmptyOrFail().catch(() => false)

/** Asks before a link signs in another person: anybody can write such a link, and users may press it by mistake. */
const askToChangeUser = async () =>
  (await dialogs.ask(
    'Work as somebody else?',
    'A link wants to sign you in as another person. What you have not saved will be lost.',
    [{text: 'Stay', style: 'cancel'}, {text: 'Change User'}],
  )) === 1

/**
 * Rejects unless the tokens are those of a mimicry session. If the provider doesn't understand a link, it signs in the
 * last user without asking for a password, even if that user has signed out of the app.
 */
async function assertMimicry({accessToken, idToken}: Tokens) {
  const identity = await tryExtractIdentity(accessToken, idToken)
  if (!isMimicSession(idToken, identity)) throw new InvalidMimicLinkError('mimicLink')
}

type Props = PropsWithChildren<{
  auth0Domain: string
  auth0ClientId: string
  auth0Audience: string
  /** With "automatic", the provider skips its sign-in page if it still knows the user. */
  auth0Prompt?: string
  allowUserMimicry?: boolean
  clearAuth0SessionOnLogout?: boolean
  /**
   * Prepares the app for a new user and does everything that can fail. Resolves with a function that then makes this
   * person the app's user. If a mimicry link replaces a running session, that session goes on until this function runs.
   */
  onLogin(identity: Identity, accessToken: string, idToken: string): Promise<() => void>
  /** Called with each renewed access token of the running session. */
  onRenewal(accessToken: string): void
  onLogout(): Promise<void>
  /** Whether the app ended in the middle of a sign-out. Asked when the app starts, to finish that sign-out. */
  isSignOutUnfinished(): Promise<boolean>
  onError(message: string, error: Error): Promise<void>
}>

/** Provides who is signed in, according to the identity provider. Resumes a stored session when the app starts. */
export function Auth0Provider({
  auth0Domain,
  auth0ClientId,
  auth0Audience,
  auth0Prompt = 'login',
  allowUserMimicry = false,
  clearAuth0SessionOnLogout = false,
  onLogin,
  onRenewal,
  onLogout,
  isSignOutUnfinished,
  onError,
  children,
}: Props) {
  const auth0Service = useMemo(
    () => createAuth0Service(auth0Domain, auth0ClientId, auth0Audience, auth0Prompt),
    [auth0Domain, auth0ClientId, auth0Audience, auth0Prompt],
  )
  const [session, setSession] = useState<Tokens & {identity: Identity}>()
  const [isAuthInProgress, setIsAuthInProgress] = useState(false)
  const runningSignIn = useRef<Promise<boolean>>(undefined)
  // Set if the stored tokens could not be used because the server gave no answer. The tokens themselves are still good.
  const noAnswer = useRef<NoAnswerError>(undefined)

  async function completeSignIn(
    {accessToken, idToken}: Tokens,
    startSession = async (onStart: () => void) => onStart(),
  ) {
    const identity = await tryExtractIdentity(accessToken, idToken)
    const becomeUser = await onLogin(identity, accessToken, idToken)
    // Change all of this at once: no request may contain the user id of one person and the token of another.
    await startSession(() => {
      setTokenSource(auth0Service.getAccessToken)
      becomeUser()
      setSession({identity, accessToken, idToken})
    })
  }

  /** Runs only one sign-in at a time. A second press gets the result of the sign-in that is already running. */
  function signIn(work: () => Promise<boolean>) {
    runningSignIn.current ??= work().finally(() => {
      runningSignIn.current = undefined
      setIsAuthInProgress(false)
    })
    return runningSignIn.current
  }

  async function authorize(mimicPayload?: string, report = onError) {
    try {
      // Ask the store: if the link has started the app, the user's own session has not been resumed yet.
      if (mimicPayload && (await auth0Service.hasSession()) && !(await askToChangeUser())) return false
      setIsAuthInProgress(true)
      const {credentials, startSession} = await auth0Service.authorize(mimicPayload)
      if (mimicPayload) await assertMimicry(credentials)
      else await startSession()
      await completeSignIn(credentials, mimicPayload ? startSession : undefined)
      return true
    } catch (failure) {
      if (isUserCancellationAuth0Error(failure) || failure instanceof SessionOverError) return false
      if (!mimicPayload) noAnswer.current = failure instanceof NoAnswerError ? failure : undefined
      await report('Error during login', LoginError.fromUnknown(failure))
      return false
    }
  }

  async function resume() {
    noAnswer.current = undefined
    try {
      const hasSession = await auth0Service.hasSession()
      const isOver = await (hasSession ? auth0Service.isMimicrySession() : isSignOutUnfinished())
      if (isOver) await logout()
      if (isOver || !hasSession) return false
      setIsAuthInProgress(true)
      const complete = async () => completeSignIn(await auth0Service.reauthorize())
      await complete().catch(failure => {
        // Try a second time, because a single answer may have got lost. But if the server was silent until the
        // time-out, the user decides whether to wait again.
        if (!(failure instanceof NoAnswerError) || failure.originalError instanceof IdleTimeoutError)
          throw failure
        return complete()
      })
      return true
    } catch (failure) {
      if (failure instanceof NoAnswerError) noAnswer.current = failure
      await onError('Error while resuming session', ResumeSessionError.fromUnknown(failure))
      return false
    }
  }

  const login = () =>
    signIn(async () => {
      if (noAnswer.current && (await resume())) return true
      // If no server can be reached, the sign-in page stays empty. But a busy server must not lock users out.
      const isOutOfReach = noAnswer.current?.isInReach === false
      return isOutOfReach ? false : authorize()
    })

  async function loginAs(mimicPayload: string) {
    const wasSignedIn = (await runningSignIn.current) || session
    let tellUser = async () => {}
    const isSignedIn = await signIn(() =>
      authorize(mimicPayload, async (...failure) => {
        tellUser = () => onError(...failure)
      }),
    )
    if (!isSignedIn && !wasSignedIn) await signIn(resume)
    // Do this last, because a sign-in removes the messages that were shown before it.
    await tellUser()
  }

  async function logout() {
    // Do this first, because requests that are still running check who is signed in.
    setTokenSource()
    setKernelAuthentication(signedOut)
    // Remove the screens before the store is emptied. Otherwise they would ask the server for records without a user.
    setSession(undefined)
    setIsAuthInProgress(true)
    let isComplete = true
    // Erase the tokens first. If a later step fails or the app ends, the next start then signs nobody in.
    const steps = [auth0Service.endSession, onLogout, clearAuth0SessionOnLogout && auth0Service.clearSession]
    for (const step of steps) {
      try {
        if (step) await step()
      } catch (failure) {
        isComplete = false
        await onError('Error during logout', LogoutError.fromUnknown(failure))
      }
    }
    setIsAuthInProgress(false)
    return isComplete
  }

  const resumeAtLaunch = useEffectEvent(async () => {
    try {
      // Whoever has installed the app again may not be the person whom the tokens belong to.
      if ((await isNewlyInstalled()) && (await auth0Service.hasSession())) await auth0Service.endSession()
      // A mimicry link that started the app goes first. The user's own session is resumed only if that link fails.
      if (allowUserMimicry && isMimicLink(await links.getLaunchUrl())) return
    } catch (error) {
      console.error(error)
      return
    }
    await signIn(resume)
  })
  useEffect(() => void resumeAtLaunch(), [])

  useMimicLinkHandler(allowUserMimicry, loginAs, async (message, error) => {
    if (!session) await signIn(resume)
    await onError(message, error)
  })

  useTokenRenewal(
    auth0Service,
    session?.accessToken,
    ({accessToken, idToken}) => {
      setSession(running => running && {...running, accessToken, idToken})
      onRenewal(accessToken)
    },
    refusal => void onError('The session was refused', refusal),
  )

  useOnReconnect(() => {
    if (session) auth0Service.getAccessToken().catch(() => {})
    else if (noAnswer.current) void signIn(resume)
  })

  return (
    <Auth0Context.Provider
      value={{
        auth0Service,
        isAuthInProgress,
        isAuthenticated: session !== undefined,
        accessToken: session?.accessToken,
        idToken: session?.idToken,
        getAccessToken: auth0Service.getAccessToken,
        getIdToken: auth0Service.getIdToken,
        login,
        logout,
      }}
    >
      <IdentityProvider identity={session?.identity}>{children}</IdentityProvider>
    </Auth0Context.Provider>
  )
}
