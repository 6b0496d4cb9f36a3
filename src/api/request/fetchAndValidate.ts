import {FilterXSS} from 'xss'

import {BuildConfig} from '@/config/BuildConfig'
import {buildKeys} from '@/platform/buildKeys'

import {expectSuccess, send} from './send'

/** The fields of the store's `auth` slice that requests need. */
export type RequestAuth = {apiJWT: string; apiToken: string}

/** The public service that decodes vehicle identification numbers. */
export const NHTSA_API_URL = buildKeys.NHTSA_API_URL ?? 'https://vpic.nhtsa.dot.gov'

export const getAPIURL = () => BuildConfig.apiUrl ?? ''

export const getHeaders = (auth: RequestAuth) => ({
  'Content-Type': 'application/json',
  authorization: `Bearer ${auth.apiJWT || auth.apiToken}`,
})

/**
 * Sends a request to the REST API. Resolves with the content of a successful answer, which may be empty. Shows and logs
 * nothing. `headers` in `init` replace all headers of `getHeaders`. `path` can also be the full address of another
 * service of the platform.
 */
export async function fetchAndValidate<Body = any>(
  path: string,
  auth: RequestAuth,
  init: RequestInit & {headers?: Record<string, string>; isInBackground?: boolean} = {},
): Promise<Body> {
  const address = path.startsWith('/') ? getAPIURL() + path : path
  const sending = send(address, {headers: getHeaders(auth), ...init}, auth.apiJWT || auth.apiToken)
  return (await expectSuccess(sending)) as Body
}

// "oil <30 psi, temp >200" is no markup. The filter's own escaping would change it, and users would read "&lt;".
const escapeTagStarts = (text: string) => text.replace(/<(?=[a-z/!?])/gi, '&lt;')

function escapeTag(text: string) {
  const inert = escapeTagStarts(text)
  return inert === text ? text : inert.replace(/>/g, '&gt;')
}

const markupFilter = new FilterXSS({
  escapeHtml: escapeTagStarts,
  onIgnoreTag: (_, html) => escapeTag(html),
})

/** Trims a text that a user has typed, and makes harmful markup in it harmless. */
export const safeGuardString = <Text extends string | null | undefined>(text: Text) =>
  (text ? markupFilter.process(text.trim()) : text) as Text
