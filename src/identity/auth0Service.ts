import {createIdentityProviderClient} from '@/platform/identityProvider'
import type {Credentials} from '@/platform/identityProvider.types'
import {logError} from '@/platform/logError'

import {Auth0Storage} from './Auth0Storage'
import {
  Auth0ResponseWithoutRefreshTokenError,
  Auth0StorageKeyMissingError,
  isAuth0Error,
  NoAnswerError,
  SessionOverError,
  SessionRefusedError,
} from './errors'
import {lifetimeOf, tryDecodeToken} from './tokenClaims'

export type Auth0Service = ReturnType<typeof createAuth0Service>

type TokenKey = 'accessToken' | 'idToken'
export type SessionCredentials = Credentials & Record<TokenKey | 'refreshToken', string>

type Tokens = Record<TokenKey, string> & {receivedAt: number}

/**
 * What the app knows about a session since the app started. Each session has its own object. So a late answer to an
 * earlier session can be recognised and dropped.
 */
type Session = {
  /** The tokens that callers may get. Undefined after a restart, because nobody knows how old the stored tokens are. */
  tokens?: Tokens
  /** The last refresh token, if the device had no room to store it. Each one can be used only once. */
  unstoredRefreshToken?: string
  renewal?: Promise<SessionCredentials>
  /** Set when the provider has refused to renew the tokens. Asking again would give another refusal. */
  refusal?: SessionRefusedError
}

/** The result of a renewal: new tokens or a refusal. After a refusal, the session is never renewed again. */
export type RenewalResult = SessionCredentials | SessionRefusedError

/**
 * Makes the request parameters of a mimicry. Anybody can write the link that contains the payload, so the payload is
 * used as one value and can't set other parameters.
 */
function getMimicRuleProps(mimicPayload: string | null | undefined) {
  return {
    mimicRuleProps: mimicPayload ? {mimicPayload} : undefined,
    hasMimicRuleProps: Boolean(mimicPayload),
  }
}

function hasExpired(key: TokenKey, {[key]: token, receivedAt}: Tokens) {
  const payload = tryDecodeToken(key, token)
  if (!payload.exp) throw new Error(`${key} is missing the 'exp' claim`)
  const age = Date.now() - receivedAt
  // A negative age means that the clock of this device was set back.
  return age < 0 || age >= lifetimeOf(payload, receivedAt)
}

async function storeCredentials({accessToken, refreshToken, idToken}: SessionCredentials) {
  // Store the refresh token first, because the old one can't be used again. If the app ends here, the new one is safe.
  await Auth0Storage.setItem('refreshToken', refreshToken)
  await Auth0Storage.setItem('accessToken', accessToken)
  await Auth0Storage.setItem('idToken', idToken)
}

/** Makes the service that gets, stores and renews the tokens of the signed-in user. */
export function createAuth0Service(domain: string, clientId: string, audience: string, prompt: string) {
  const auth0Client = createIdentityProviderClient(domain, clientId)

  let session: Session = {}
  let listener: ((result: RenewalResult) => void) | undefined

  function assertCurrent(of: Session) {
    if (of !== session) throw new SessionOverError()
  }

  // The store runs one task after the other: nobody reads a half-finished change, and a sign-out is never overwritten.
  let lastTurn: Promise<unknown> = Promise.resolve()
  function inTurn<Result>(work: () => Promise<Result>) {
    const result = lastTurn.then(work)
    lastTurn = result.catch(() => {})
    return result
  }

  /** Signs a user in on the provider's page. A running session goes on until `startSession` is called. */
  async function authorize(mimicPayload?: string) {
    const before = session
    const {mimicRuleProps, hasMimicRuleProps} = getMimicRuleProps(mimicPayload)
    const {
      refreshToken,
      idToken = '',
      ...answer
    } = await auth0Client.authorize({
      audience,
      scope: 'offline_access openid profile email',
      prompt: hasMimicRuleProps || prompt === 'automatic' ? undefined : prompt,
      parameters: mimicRuleProps,
    })
    if (!refreshToken) throw new Auth0ResponseWithoutRefreshTokenError()
    const credentials: SessionCredentials = {...answer, idToken, refreshToken}
    const receivedAt = Date.now()

    /**
     * Replaces the stored tokens and starts the new session. `onStart` runs in the same moment, so that everything else
     * can change together with the tokens.
     */
    const startSession = (onStart = () => {}) =>
      inTurn(async () => {
        assertCurrent(before)
        await Auth0Storage.reset()
        // Store the payload before the tokens. If the app ends here, the next start still knows that this is a mimicry.
        if (mimicPayload) await Auth0Storage.setItem('mimicPayload', mimicPayload)
        await storeCredentials(credentials)
        assertCurrent(before)
        session = {tokens: {...credentials, receivedAt}}
        onStart()
      })
    return {credentials, startSession}
  }

  async function renew(current: Session) {
    const [mimicPayload, refreshToken, idToken] = await inTurn(async () => {
      assertCurrent(current)
      return Promise.all([
        Auth0Storage.getItemOrNull('mimicPayload'),
        current.unstoredRefreshToken ?? Auth0Storage.getItemOrThrow('refreshToken'),
        Auth0Storage.getItemOrNull('idToken'),
      ])
    })
    const answer = await auth0Client
      .refresh(refreshToken, getMimicRuleProps(mimicPayload).mimicRuleProps)
      .catch(error => {
        throw isAuth0Error(error) ? error : new NoAnswerError(error)
      })
    const credentials: SessionCredentials = {
      ...answer,
      refreshToken: answer.refreshToken || refreshToken,
      idToken: answer.idToken || idToken || '',
    }
    await inTurn(async () => {
      assertCurrent(current)
      current.unstoredRefreshToken = undefined
      await storeCredentials(credentials).catch(error => {
        logError('Renewed tokens', {error})
        current.unstoredRefreshToken = credentials.refreshToken
      })
      assertCurrent(current)
      current.tokens = {...credentials, receivedAt: Date.now()}
      listener?.(credentials)
    })
    return credentials
  }

  /** Renews the tokens. Calls during a running renewal wait for it and get the same tokens. */
  async function reauthorize() {
    const current = session
    if (current.refusal) throw current.refusal
    current.renewal ??= renew(current)
      .catch(failure => {
        assertCurrent(current)
        if (!isAuth0Error(failure) && !(failure instanceof Auth0StorageKeyMissingError)) throw failure
        current.refusal = SessionRefusedError.fromUnknown(failure)
        listener?.(current.refusal)
        throw current.refusal
      })
      .finally(() => {
        current.renewal = undefined
      })
    return current.renewal
  }

  const cachedTokenGetter = (key: TokenKey) => async (refusedToken?: string) => {
    const current = session
    if (current.tokens?.[key] === refusedToken) current.tokens = undefined
    const {tokens} = current
    if (tokens && !hasExpired(key, tokens)) return tokens[key]
    return (await reauthorize())[key]
  }

  return {
    auth0Client,
    authorize,
    reauthorize,
    hasSession: async () => (await inTurn(() => Auth0Storage.getItemOrNull('refreshToken'))) !== null,
    isMimicrySession: async () => (await inTurn(() => Auth0Storage.getItemOrNull('mimicPayload'))) !== null,
    /** Erases the tokens. Answers that arrive later for this session are dropped. */
    endSession() {
      session = {}
      return inTurn(Auth0Storage.reset)
    },
    /** Ends the session on the provider's sign-in page. Otherwise that page would still know the user. */
    clearSession: () => auth0Client.clearSession(),
    /** Resolves with a valid access token. Pass a token that a server has refused: it is never returned again. */
    getAccessToken: cachedTokenGetter('accessToken'),
    /** Resolves with a valid id token. Pass a token that a server has refused: it is never returned again. */
    getIdToken: cachedTokenGetter('idToken'),
    /** Calls the listener after each renewal. A new listener replaces the old one. Returns a function that stops it. */
    listenToRenewals(next: (result: RenewalResult) => void) {
      listener = next
      return () => {
        listener = undefined
      }
    },
  }
}
