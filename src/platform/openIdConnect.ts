import * as Crypto from 'expo-crypto'

import type {CreateIdentityProviderClient, Credentials} from './identityProvider.types'
import {withIdleTimeout} from './withIdleTimeout'

/** This is short, because the user and other requests wait for the tokens. */
const IDLE_TIMEOUT_MS = 30_000

/** How a device shows the provider's own pages. */
export type ProviderPages = {
  /** Where the provider sends its answer: an address that only this app receives. */
  redirectUri: string
  /** Opens an empty page. Call it right after a press: later, when the address is known, a browser would block it. */
  open(): ProviderPage
}

export type ProviderPage = {
  /** Shows this address. Resolves with the address of the provider's answer. Rejects if the user closes the page. */
  load(url: string): Promise<string>
  close(): void
}

/** The provider has refused a request, or the user has closed its page. */
export class IdentityProviderError extends Error {
  constructor(
    readonly error: string,
    readonly error_description: string,
  ) {
    super(error_description)
    this.name = 'IdentityProviderError'
  }
}

/** What providers answer after the user has pressed "Cancel" on one of their pages. */
const USER_DECLINED = /^(End-)?User (did not authorize|has canceled|aborted) /

export const userCancelled = () =>
  new IdentityProviderError('a0.session.user_cancelled', 'The sign-in page was closed')

/** Only the app itself may set these parameters. A link can bring more parameters, but can't replace these. */
const OWN_PARAMETERS = [
  ...['client_id', 'client_secret', 'redirect_uri', 'response_type', 'response_mode', 'scope', 'audience'],
  ...['state', 'nonce', 'code', 'code_challenge', 'code_challenge_method', 'code_verifier'],
  ...['grant_type', 'refresh_token', 'request', 'request_uri'],
]

const furtherParameters = (parameters: Record<string, string> = {}) =>
  Object.fromEntries(Object.entries(parameters).filter(([name]) => !OWN_PARAMETERS.includes(name)))

const toBase64Url = (base64: string) => base64.replace(/\+/g, '-').replace(/\//g, '_').replace(/=+$/, '')

const randomText = () => toBase64Url(btoa(String.fromCharCode(...Crypto.getRandomBytes(32))))

const sha256 = async (text: string) =>
  toBase64Url(
    await Crypto.digestStringAsync(Crypto.CryptoDigestAlgorithm.SHA256, text, {
      encoding: Crypto.CryptoEncoding.BASE64,
    }),
  )

export const createOpenIdClient =
  (pages: ProviderPages): CreateIdentityProviderClient =>
  (domain, clientId) => {
    const {redirectUri} = pages
    const provider = (/^https?:\/\//.test(domain) ? domain : `https://${domain}`).replace(/\/+$/, '')
    /**
     * The secrets of the last sign-in, until it gets its answer. The next sign-in uses them again: Android may show the
     * page of the last one instead of a new page, if the user has left it to look up a code. The page of a sign-in with
     * further parameters may be for another user, so only that sign-in accepts its answer.
     */
    let unanswered: {state: string; verifier: string} | undefined

    async function requestTokens(fields: Record<string, string>): Promise<Credentials> {
      const {status, answer} = await withIdleTimeout(IDLE_TIMEOUT_MS, async signal => {
        const response = await fetch(`${provider}/oauth/token`, {
          method: 'POST',
          headers: {'content-type': 'application/x-www-form-urlencoded'},
          body: new URLSearchParams({...fields, client_id: clientId}).toString(),
          signal,
        })
        return {status: response.status, answer: await response.json().catch(() => ({}))}
      })
      // If the provider is busy or out of order, its answer may contain an error too, but that is no refusal.
      if (answer.error && status < 500 && status !== 429)
        throw new IdentityProviderError(answer.error, answer.error_description || answer.error)
      // An answer without a token is no refusal either: it may be the web page of a gateway, with any status.
      if (!answer.access_token)
        throw Object.assign(new Error(`The identity provider answered ${status}`), {status})
      const {access_token: accessToken, id_token: idToken, refresh_token: refreshToken, ...others} = answer
      return {...others, accessToken, idToken, refreshToken}
    }

    return {
      async authorize({audience, scope, prompt, parameters}) {
        const page = pages.open()
        try {
          const secrets = {state: randomText(), verifier: randomText()}
          const {state, verifier} = parameters ? secrets : (unanswered ??= secrets)
          const query = new URLSearchParams({
            ...furtherParameters(parameters),
            ...(prompt && {prompt}),
            response_type: 'code',
            client_id: clientId,
            redirect_uri: redirectUri,
            audience,
            scope,
            state,
            code_challenge: await sha256(verifier),
            code_challenge_method: 'S256',
          })
          const answer = new URL(await page.load(`${provider}/authorize?${query}`)).searchParams
          // Any page or app can send an answer here, but only the provider knows the state of this request.
          if (answer.get('state') !== state)
            throw new IdentityProviderError('invalid_state', 'The answer belongs to another sign-in')
          unanswered = undefined
          const error = answer.get('error')
          if (error) {
            const reason = answer.get('error_description') || error
            // The error code alone is not enough, because users whom the provider turns away get the same code.
            throw USER_DECLINED.test(reason) ? userCancelled() : new IdentityProviderError(error, reason)
          }
          return await requestTokens({
            grant_type: 'authorization_code',
            code: answer.get('code') ?? '',
            redirect_uri: redirectUri,
            code_verifier: verifier,
          })
        } finally {
          page.close()
        }
      },

      refresh: (refreshToken, parameters) =>
        requestTokens({
          ...furtherParameters(parameters),
          grant_type: 'refresh_token',
          refresh_token: refreshToken,
        }),

      async clearSession() {
        const page = pages.open()
        const query = new URLSearchParams({client_id: clientId, returnTo: `${redirectUri}?signedOut=yes`})
        await page.load(`${provider}/v2/logout?${query}`).finally(page.close)
      },
    }
  }
