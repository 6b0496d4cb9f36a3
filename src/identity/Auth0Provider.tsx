import {useEffect, useEffectEvent, useMemo, useRef, useState, type PropsWithChildren} from 'react'

import {setTokenSource} from '@/kernel/freshToken'
import {dialogs} from '@/platform/dialogs'
import {SilenceError} from '@/platform/giveUpOnSilence'
import {links} from '@/platform/links'

import {Auth0Context} from './Auth0Context'
import {createAuth0Service} from './auth0Service'
import {
  isUserCancellationAuth0Error,
  LoginError,
  LogoutError,
  NoAnswerError,
  ResumeSessionError,
  SessionOverError,
} from './errors'
import {tryExtractIdentity, type Identity} from './extractIdentity'
import {IdentityProvider} from './IdentityProvider'
import {setKernelAuthentication, signedOut} from './kernelAuthentication'
import {isMimicLink} from './mimicLinks'
import {useBackInReach} from './useBackInReach'
import {useMimicLinkHandler} from './useMimicLinkHandler'
import {useTokenRenewal} from './useTokenRenewal'

type Tokens = {accessToken: string; idToken: string}

/** Anybody can write a link, and a press on one is quickly done. */
const askToChangeUser = async () =>
  (await dialogs.ask(
    'Work as somebody else?',
    'A link wants to sign you in as another person. What you have not saved will be lost.',
    [{text: 'Stay', style: 'cancel'}, {text: 'Change User'}],
  )) === 1

type Props = PropsWithChildren<{
  auth0Domain: string
  auth0ClientId: string
  auth0Audience: string
  /** "automatic" lets a provider that still knows the user skip its page. */
  auth0Prompt?: string
  allowUserMimicry?: boolean
  clearAuth0SessionOnLogout?: boolean
  /**
   * The app's own part of a sign-in: prepares all that can fail, and yields what makes this person the app's user. A
   * mimicry may replace a running session, which goes on until then and ends in that moment.
   */
  onLogin(identity: Identity, accessToken: string, idToken: string): Promise<() => void>
  /** Hears of each renewed access token of the running session. */
  onRenewal(accessToken: string): void
  onLogout(): Promise<void>
  /** Whether the app ended in the middle of a sign-out. Asked at its start, which then finishes it. */
  isSignOutUnfinished(): Promise<boolean>
  onError(message: string, error: Error): Promise<void>
}>

/** Who is signed in, according to the identity provider; resumes a stored session when the app starts. */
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
  // Why the stored tokens, which are good, could not be used yet.
  const noAnswer = useRef<NoAnswerError>(undefined)

  async function completeSignIn(
    {accessToken, idToken}: Tokens,
    startSession = async (onStart: () => void) => onStart(),
  ) {
    const identity = await tryExtractIdentity(accessToken, idToken)
    const becomeUser = await onLogin(identity, accessToken, idToken)
    // All in one moment: no request may meet the name of one person and the token of another.
    await startSession(() => {
      setTokenSource(auth0Service.getAccessToken)
      becomeUser()
      setSession({identity, accessToken, idToken})
    })
  }

  /** One sign-in at a time: a second press joins the first. */
  function signIn(work: () => Promise<boolean>) {
    runningSignIn.current ??= work().finally(() => {
      runningSignIn.current = undefined
      setIsAuthInProgress(false)
    })
    return runningSignIn.current
  }

  async function authorize(mimicPayload?: string, report = onError) {
    try {
      // Also when the link has started the app: then the user's own session has not been resumed yet.
      if (mimicPayload && (await auth0Service.hasSession()) && !(await askToChangeUser())) return false
      setIsAuthInProgress(true)
      const {credentials, startSession} = await auth0Service.authorize(mimicPayload)
      if (!mimicPayload) await startSession()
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
        // A single answer may have got lost. Whoever has waited for a silent server decides alone whether to wait again.
        if (!(failure instanceof NoAnswerError) || failure.originalError instanceof SilenceError)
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
      // Where nothing answers, the sign-in page would stay empty. A server that is busy must not lock anybody out.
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
    // Last, for a sign-in takes away what was said before it.
    await tellUser()
  }

  async function logout() {
    // At once, for whatever is still under way asks whose turn it is.
    setTokenSource()
    setKernelAuthentication(signedOut)
    // The screens go first: while the store is emptied under them, they would ask the server for nobody's records.
    setSession(undefined)
    setIsAuthInProgress(true)
    let isComplete = true
    // The tokens first: whatever fails or ends the app after that, the next start signs nobody in.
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
      // That link goes first; the user's own session is resumed if it comes to nothing.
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

  useBackInReach(() => {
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
