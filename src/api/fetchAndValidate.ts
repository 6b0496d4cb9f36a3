import {FilterXSS} from 'xss'

import {BuildConfig} from '@/config/BuildConfig'
import {buildKeys} from '@/platform/buildKeys'

import {reasonIn, the} from './answers'
import {fetchAsUser} from './fetchAsUser'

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

/**
 * Why the server refused, in its own words, for the user to read. Nothing after any other failure: then trying again
 * may help, and the words are the app's.
 */
export const refusalOf = (error: unknown) =>
  error instanceof ApiError && error.status < 500 ? error.reason : undefined

export const getAPIURL = () => BuildConfig.apiUrl ?? ''

export const getHeaders = (auth: RequestAuth) => ({
  'Content-Type': 'application/json',
  authorization: `Bearer ${auth.apiJWT || auth.apiToken}`,
})

/** A success often has no body; that is no failure. */
export async function getResponseContent(response: Response) {
  const text = await response.text()
  const isPage = response.headers.get('content-type')?.includes('text/html')
  if (isPage) return text
  return text === '' ? undefined : JSON.parse(text)
}

/** What a change has made of its record. Without that it has not happened, unless the status is "no content". */
export const getChangedRecord = async (response: Response): Promise<unknown> =>
  response.status === 204 ? undefined : the(await response.json())

/**
 * The plain road to the REST API: yields the body of a success, rejects with an `ApiError` for any other status.
 * It shows and logs nothing. `headers` in `init` replace those of `getHeaders` whole.
 */
export async function fetchAndValidate<Body = any>(
  path: string,
  auth: RequestAuth,
  init: RequestInit & {headers?: Record<string, string>} = {},
): Promise<Body> {
  const request = {headers: getHeaders(auth), ...init}
  const response = await fetchAsUser(getAPIURL() + path, request, auth.apiJWT || auth.apiToken)
  if (!response.ok) throw await failureOf(response)
  return getResponseContent(response)
}

/** What a failed answer says. A gateway's error page can't be read, and says just that. */
export async function failureOf(response: Response) {
  const text = await response.text()
  try {
    const body = JSON.parse(text)
    const message = body?.message || body
    return new ApiError(
      typeof message === 'string' ? message : JSON.stringify(message),
      response.status,
      reasonIn(body),
    )
  } catch (error) {
    const reason = reasonIn(text)
    return new ApiError(reason ?? (error as Error).message, response.status, reason)
  }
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
