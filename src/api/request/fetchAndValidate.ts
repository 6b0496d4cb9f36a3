import {FilterXSS} from 'xss'

import {BuildConfig} from '@/config/BuildConfig'
import {SessionRefusedError} from '@/identity/errors'
import {buildKeys} from '@/platform/buildKeys'

import {readContent, reasonIn} from './answers'
import {fetchAsUser} from './fetchAsUser'
import {isRefusal} from './isRefusal'
import {parseAnswer} from './parseAnswer'

/** The `auth` slice of the store, as far as requests read it. */
export type RequestAuth = {apiJWT: string; apiToken: string}

/** The public service that decodes vehicle identification numbers. */
export const NHTSA_API_URL = buildKeys.NHTSA_API_URL ?? 'https://vpic.nhtsa.dot.gov'

export class ApiError extends Error {
  name = 'ApiError'

  constructor(
    message: string,
    readonly status: number,
    /** The server's own words, where it has some. */
    readonly reason?: string,
  ) {
    super(message)
  }
}

/** Refuses a change that the server would take, though it must not be made. It looks like a refusal of the server. */
export function refuse(reason: string): never {
  throw new ApiError(reason, 409, reason)
}

/**
 * Why the server refused, in its own words, for the user to read. Nothing after any other failure: then trying again
 * may help, and the words are the app's. The thunks of the store reject with the server's bare answer.
 */
export function refusalOf(error: unknown) {
  if (!(error instanceof Error)) return reasonIn(error)
  if (error instanceof SessionRefusedError) return error.advice
  return error instanceof ApiError && isRefusal(error) ? error.reason : undefined
}

/** A failure for the user to read: why the server refused, or else the problem. */
export const explain = (error: unknown, problem: string) =>
  refusalOf(error) ?? (isRefusal(error) ? problem : `${problem} Please try again.`)

export const getAPIURL = () => BuildConfig.apiUrl ?? ''

export const getHeaders = (auth: RequestAuth) => ({
  'Content-Type': 'application/json',
  authorization: `Bearer ${auth.apiJWT || auth.apiToken}`,
})

/** A success often has no body; that is no failure. */
export async function getResponseContent(response: Response) {
  const text = await response.text()
  if (text === '') return undefined
  return response.headers.get('content-type')?.includes('text/html') ? text : parseAnswer(text)
}

/**
 * A request to the REST API. Yields the body of a success, rejects with an `ApiError` for any other status.
 * It shows and logs nothing. `headers` in `init` replace those of `getHeaders` whole. In place of a path it takes the
 * whole address of another service of the platform.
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
  // "No content" is the server's word too.
  return response.status === 204 ? (null as Body) : getResponseContent(response)
}

/** `fetchAsUser` for callers that want nothing but a success. */
export async function sendAsUser(...request: Parameters<typeof fetchAsUser>) {
  const response = await fetchAsUser(...request)
  if (response.ok) return response
  throw await failureOf(response)
}

/** What a failed answer says, in the server's words if it has any. */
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

/** Trims what a user typed and makes harmful markup in it inert. */
export const safeGuardString = <Text extends string | null | undefined>(text: Text) =>
  (text ? markupFilter.process(text.trim()) : text) as Text
