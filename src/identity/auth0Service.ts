import {createIdentityProviderClient} from '@/platform/identityProvider'
import type {Credentials} from '@/platform/identityProvider.types'

import {Auth0Storage} from './Auth0Storage'
import {Auth0ResponseWithoutRefreshTokenError, isAuth0Error, NoAnswerError, SessionOverError} from './errors'
import {tryDecodeToken} from './tokenClaims'

export type Auth0Service = ReturnType<typeof createAuth0Service>

// A phone may wait for ever on a connection that went silent, and everybody who needs a token with it.
const GIVE_UP_AFTER_MS = 30_000

/** A mimicry payload comes from a link that anyone can write: it is one value and chooses no parameter. */
function getMimicRuleProps(mimicPayload: string | null | undefined) {
  return {
    mimicRuleProps: mimicPayload ? {mimicPayload} : undefined,
    hasMimicRuleProps: Boolean(mimicPayload),
  }
}

function hasExpired(key: 'accessToken' | 'idToken', token: string) {
  const {exp} = tryDecodeToken(key, token)
  if (!exp) throw new Error(`${key} is missing the 'exp' claim`)
  return exp * 1000 < Date.now()
}

async function storeCredentials({accessToken, refreshToken, idToken}: Credentials) {
  if (!refreshToken) throw new Auth0ResponseWithoutRefreshTokenError()
  await Auth0Storage.setItem('accessToken', accessToken)
  await Auth0Storage.setItem('refreshToken', refreshToken)
  await Auth0Storage.setItem('idToken', idToken)
}

/** Obtains, keeps and renews the tokens of whoever is signed in on this device. */
export function createAuth0Service(domain: string, clientId: string, audience: string, prompt: string) {
  const auth0Client = createIdentityProviderClient(domain, clientId)

  // A new object for each session: what was asked for in an earlier one is dropped when it arrives.
  let session = {}
  let renewal: Promise<Credentials> | undefined
  let onRenewal: ((credentials: Credentials) => void) | undefined

  function changeSession() {
    session = {}
    renewal = undefined
    return session
  }

  function assertCurrent(of: object) {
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
    const credentials = await auth0Client.authorize({
      audience,
      scope: 'offline_access openid profile email',
      prompt: hasMimicRuleProps || prompt === 'automatic' ? undefined : prompt,
      parameters: mimicRuleProps,
    })
    if (!credentials.refreshToken) throw new Auth0ResponseWithoutRefreshTokenError()

    async function startSession() {
      assertCurrent(before)
      const started = changeSession()
      await inTurn(async () => {
        await Auth0Storage.reset()
        // Before the tokens: should the app end here, the next start must still know whose they are.
        if (mimicPayload) await Auth0Storage.setItem('mimicPayload', mimicPayload)
        await storeCredentials(credentials)
      })
      assertCurrent(started)
    }
    return {credentials, startSession}
  }

  async function renew() {
    const current = session
    const [mimicPayload, refreshToken] = await inTurn(() =>
      Promise.all([Auth0Storage.getItemOrNull('mimicPayload'), Auth0Storage.getItemOrThrow('refreshToken')]),
    )
    const answer = await auth0Client
      .refresh(refreshToken, getMimicRuleProps(mimicPayload).mimicRuleProps)
      .catch(error => {
        throw isAuth0Error(error) ? error : new NoAnswerError(error)
      })
    const credentials = {...answer, refreshToken: answer.refreshToken || refreshToken}
    await inTurn(async () => {
      assertCurrent(current)
      await storeCredentials(credentials)
    })
    assertCurrent(current)
    onRenewal?.(credentials)
    return credentials
  }

  /** Renews the tokens. All who ask while that runs get the same ones. */
  function reauthorize() {
    if (renewal) return renewal
    let timer: ReturnType<typeof setTimeout>
    const silence = new Promise<never>((_, reject) => {
      timer = setTimeout(
        () => reject(new NoAnswerError('The identity provider did not answer')),
        GIVE_UP_AFTER_MS,
      )
    })
    const started = Promise.race([renew(), silence]).finally(() => {
      clearTimeout(timer)
      if (renewal === started) renewal = undefined
    })
    renewal = started
    return started
  }

  const cachedTokenGetter = (key: 'accessToken' | 'idToken') => async () => {
    const token = await inTurn(() => Auth0Storage.getItemOrNull(key))
    if (token && !hasExpired(key, token)) return token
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
      changeSession()
      return inTurn(Auth0Storage.reset)
    },
    /** Ends the session of the provider's page, which would otherwise know the user again. */
    clearSession: () => auth0Client.clearSession(),
    getAccessToken: cachedTokenGetter('accessToken'),
    getIdToken: cachedTokenGetter('idToken'),
    /** The one listener for renewed tokens. Returns how to stop. */
    listenToRenewals(listener: (credentials: Credentials) => void) {
      onRenewal = listener
      return () => {
        onRenewal = undefined
      }
    },
  }
}
