import {createIdentityProviderClient} from '@/platform/identityProvider'
import type {Credentials} from '@/platform/identityProvider.types'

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

/** What this run knows of one session. The object is the session: what an earlier one asked for is dropped. */
type Session = {
  /** The tokens that may be offered. None after a restart: nobody knows how long the stored ones have lain there. */
  tokens?: Tokens
  renewal?: Promise<SessionCredentials>
  /** The provider's last word. It would say the same again. */
  refusal?: SessionRefusedError
}

/** A refusal is the last result of a session. */
export type RenewalResult = SessionCredentials | SessionRefusedError

/** A mimicry payload comes from a link that anyone can write: it is one value and chooses no parameter. */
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
  // Younger than new: this device's clock was set back.
  return age < 0 || age >= lifetimeOf(payload, receivedAt)
}

async function storeCredentials({accessToken, refreshToken, idToken}: SessionCredentials) {
  // First what can't be had again: should the app end here, the one before is used up.
  await Auth0Storage.setItem('refreshToken', refreshToken)
  await Auth0Storage.setItem('accessToken', accessToken)
  await Auth0Storage.setItem('idToken', idToken)
}

/** Obtains, keeps and renews the tokens of whoever is signed in on this device. */
export function createAuth0Service(domain: string, clientId: string, audience: string, prompt: string) {
  const auth0Client = createIdentityProviderClient(domain, clientId)

  let session: Session = {}
  let listener: ((result: RenewalResult) => void) | undefined

  function assertCurrent(of: Session) {
    if (of !== session) throw new SessionOverError()
  }

  // One after the other: no reader meets half of a change, and nothing is written after a sign-out.
  let lastTurn: Promise<unknown> = Promise.resolve()
  function inTurn<Result>(work: () => Promise<Result>) {
    const result = lastTurn.then(work)
    lastTurn = result.catch(() => {})
    return result
  }

  /** Signs somebody in on the provider's page. A running session goes on until the new one is started. */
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

    /** `onStart` runs in the moment in which the tokens change hands, so that all else can change with them. */
    const startSession = (onStart = () => {}) =>
      inTurn(async () => {
        assertCurrent(before)
        await Auth0Storage.reset()
        // Before the tokens: should the app end here, the next start must still know whose they are.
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
        Auth0Storage.getItemOrThrow('refreshToken'),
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
      await storeCredentials(credentials)
      assertCurrent(current)
      current.tokens = {...credentials, receivedAt: Date.now()}
      listener?.(credentials)
    })
    return credentials
  }

  /** Renews the tokens. All who ask while that runs get the same ones. */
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
    /** Erases the tokens, and whatever is still on its way. */
    endSession() {
      session = {}
      return inTurn(Auth0Storage.reset)
    },
    /** Ends the session of the provider's page, which would otherwise know the user again. */
    clearSession: () => auth0Client.clearSession(),
    /** A token that a server has refused is named in the call, and not offered to anybody again. */
    getAccessToken: cachedTokenGetter('accessToken'),
    getIdToken: cachedTokenGetter('idToken'),
    /** There is one listener. Returns how to stop. */
    listenToRenewals(next: (result: RenewalResult) => void) {
      listener = next
      return () => {
        listener = undefined
      }
    },
  }
}
