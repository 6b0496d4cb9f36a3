import * as Crypto from 'expo-crypto'

import type {CreateIdentityProviderClient, Credentials} from './identityProvider.types'

/** How a device shows the provider's own pages. */
export type ProviderPages = {
  /** Where the provider sends its answer: an address that only this app receives. */
  redirectUri: string
  /** Shows a page at once; loads its address, and resolves with the one that the provider answers to. */
  open(): (url: string) => Promise<string>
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
    const provider = (/^https?:\/\//.test(domain) ? domain : `https://${domain}`).replace(/\/+$/, '')

    async function requestTokens(fields: Record<string, string>): Promise<Credentials> {
      const response = await fetch(`${provider}/oauth/token`, {
        method: 'POST',
        headers: {'content-type': 'application/x-www-form-urlencoded'},
        body: new URLSearchParams({...fields, client_id: clientId}).toString(),
      })
      const answer = await response.json().catch(() => ({}))
      if (answer.error)
        throw new IdentityProviderError(answer.error, answer.error_description || answer.error)
      if (!response.ok) throw new Error(`The identity provider answered ${response.status}`)
      const {access_token: accessToken, id_token: idToken, refresh_token: refreshToken, ...others} = answer
      return {...others, accessToken, idToken, refreshToken}
    }

    return {
      async authorize({audience, scope, prompt, parameters}) {
        const load = pages.open()
        const state = randomText()
        const verifier = randomText()
        const query = new URLSearchParams({
          ...furtherParameters(parameters),
          ...(prompt && {prompt}),
          response_type: 'code',
          client_id: clientId,
          redirect_uri: pages.redirectUri,
          audience,
          scope,
          state,
          code_challenge: await sha256(verifier),
          code_challenge_method: 'S256',
        })
        const answer = new URL(await load(`${provider}/authorize?${query}`)).searchParams
        // Anyone can send an answer here; only the provider knows what this request was given.
        if (answer.get('state') !== state)
          throw new IdentityProviderError('invalid_state', 'The answer belongs to another sign-in')
        const error = answer.get('error')
        if (error) throw new IdentityProviderError(error, answer.get('error_description') || error)
        return requestTokens({
          grant_type: 'authorization_code',
          code: answer.get('code') ?? '',
          redirect_uri: pages.redirectUri,
          code_verifier: verifier,
        })
      },

      refresh: (refreshToken, parameters) =>
        requestTokens({
          ...furtherParameters(parameters),
          grant_type: 'refresh_token',
          refresh_token: refreshToken,
        }),

      async clearSession() {
        const query = new URLSearchParams({client_id: clientId, returnTo: pages.redirectUri})
        await pages.open()(`${provider}/v2/logout?${query}`)
      },
    }
  }
