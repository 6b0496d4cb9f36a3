import {FilterXSS} from 'xss'

import {BuildConfig} from '@/config/BuildConfig'
import {SessionRefusedError} from '@/identity/errors'
import {buildKeys} from '@/platform/buildKeys'

import {readContent, reasonIn} from './answers'
import {fetchAsUser} from './fetchAsUser'
import {isRefusal} from './isRefusal'
import {parseAnswer} from './parseAnswer'

/** The fields of the store's `auth` slice that requests need. */
export type RequestAuth = {apiJWT: string; apiToken: string}

/** The public service that decodes vehicle identification numbers. */
export const NHTSA_API_URL = buildKeys.NHTSA_API_URL ?? 'https://vpic.nhtsa.dot.gov'

export class ApiError extends Error {
  name = 'ApiError'

  constructor(
    message: string,
    readonly status: number,
    /** The message of the server, if it sent one. */
    readonly reason?: string,
  ) {
    super(message)
  }
}

/**
 * Throws an error that looks like a refusal of the server. For a change that must not be made, although the server
 * would accept it.
 */
export function refuse(reason: string): never {
  throw new ApiError(reason, 409, reason)
}

/**
 * Returns why the server refused a request, in its own words, for the user to read. Returns undefined after any other
 * failure: then trying again may help, and the caller has to find the words. `error` may also be the plain answer of
 * the server, because the thunks of the store reject with it.
 */
export function refusalOf(error: unknown) {
  if (!(error instanceof Error)) return reasonIn(error)
  if (error instanceof SessionRefusedError) return error.advice
  return error instanceof ApiError && isRefusal(error) ? error.reason : undefined
}

/** Returns the text that tells the user of a failure: why the server refused, or else `problem`. */
export const explain = (error: unknown, problem: string) =>
  refusalOf(error) ?? (isRefusal(error) ? problem : `${problem} Please try again.`)

export const getAPIURL = () => BuildConfig.apiUrl ?? ''

export const getHeaders = (auth: RequestAuth) => ({
  'Content-Type': 'application/json',
  authorization: `Bearer ${auth.apiJWT || auth.apiToken}`,
})

/** Reads the body of a successful answer. Resolves with undefined if there is none, which is no failure. */
export async function getResponseContent(response: Response) {
  const text = await response.text()
  if (text === '') return undefined
  return response.headers.get('content-type')?.includes('text/html') ? text : parseAnswer(text)
}

/**
 * Sends a request to the REST API. Resolves with the body of a successful answer, and rejects with an `ApiError` after
 * any other status. Shows and logs nothing. `headers` in `init` replace all headers of `getHeaders`. `path` can also be
 * the full address of another service of the platform.
 */
export async function fetchAndValidate<Body = any>(
  path: string,
  auth: RequestAuth,
  init: RequestInit & {headers?: Record<string, string>; isInBackground?: boolean} = {},
): Promise<Body> {
  const address = path.startsWith('/') ? getAPIURL() + path : path
  const response = await sendAsUser(
    address,
    {headers: getHeaders(auth), ...init},
    auth.apiJWT || auth.apiToken,
  )
  // null, not undefined: callers take undefined for an unconfirmed change, but the status 204 confirms it.
  return response.status === 204 ? (null as Body) : getResponseContent(response)
}

/** Like `fetchAsUser`, but rejects with an `ApiError` if the status tells of a failure. */
export async function sendAsUser(...request: Parameters<typeof fetchAsUser>) {
  const response = await fetchAsUser(...request)
  if (response.ok) return response
  throw await failureOf(response)
}

/** Makes an `ApiError` from an answer that tells of a failure, with the server's own words if it has any. */
export async function failureOf(response: Response) {
  const {status} = response
  const body = (await readContent(response)) as {message?: unknown} | string | undefined
  const reason = reasonIn(body)
  const message =
    typeof body === 'object' && body
      ? JSON.stringify(body.message || body)
      : `The server answered with status ${status}.`
  return new ApiError(reason ?? message, status, reason)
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
