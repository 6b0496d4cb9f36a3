import * as Crypto from 'expo-crypto'

import {giveUpOnSilence} from './giveUpOnSilence'
import type {CreateIdentityProviderClient, Credentials} from './identityProvider.types'

/** A user looks on, and requests wait for the new token. */
const LONGEST_SILENCE_MS = 30_000

/** How a device shows the provider's own pages. */
export type ProviderPages = {
  /** Where the provider sends its answer: an address that only this app receives. */
  redirectUri: string
  /** Shows an empty page at once: a browser allows it only right after a press, not once an address is ready. */
  open(): ProviderPage
}

export type ProviderPage = {
  /** Resolves with the address that the provider answered to; rejects when the user closes the page. */
  load(url: string): Promise<string>
  close(): void
}

/** A refusal: what the provider said, or that the user closed its page. */
export class IdentityProviderError extends Error {
  constructor(
    readonly error: string,
    readonly error_description: string,
  ) {
    super(error_description)
    this.name = 'IdentityProviderError'
  }
}

/** What providers say after a press on "Cancel" on a page of theirs. */
const USER_DECLINED = /^(End-)?User (did not authorize|has canceled|aborted) /

export const userCancelled = () =>
  new IdentityProviderError('a0.session.user_cancelled', 'The sign-in page was closed')

/** What the app alone decides: a link that brings further parameters must not get at these. */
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

    async function requestTokens(fields: Record<string, string>): Promise<Credentials> {
      const {status, answer} = await giveUpOnSilence(LONGEST_SILENCE_MS, async signal => {
        const response = await fetch(`${provider}/oauth/token`, {
          method: 'POST',
          headers: {'content-type': 'application/x-www-form-urlencoded'},
          body: new URLSearchParams({...fields, client_id: clientId}).toString(),
          signal,
        })
        return {status: response.status, answer: await response.json().catch(() => ({}))}
      })
      // A provider that is busy or out of order may name an error as well, but it has refused nothing.
      if (answer.error && status < 500 && status !== 429)
        throw new IdentityProviderError(answer.error, answer.error_description || answer.error)
      // Nor has a gateway that answers with a page, whatever its status says.
      if (!answer.access_token)
        throw Object.assign(new Error(`The identity provider answered ${status}`), {status})
      const {access_token: accessToken, id_token: idToken, refresh_token: refreshToken, ...others} = answer
      return {...others, accessToken, idToken, refreshToken}
    }

    return {
      async authorize({audience, scope, prompt, parameters}) {
        const page = pages.open()
        try {
          const state = randomText()
          const verifier = randomText()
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
          // Any page or app can send an answer here; only the provider knows this request's state.
          if (answer.get('state') !== state)
            throw new IdentityProviderError('invalid_state', 'The answer belongs to another sign-in')
          const error = answer.get('error')
          if (error) {
            const reason = answer.get('error_description') || error
            // The error alone doesn't tell: whom the provider turns away gets the same.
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
