import {getHeaders, safeGuardString} from '@/api/request/fetchAndValidate'
import {qs as convertObjectToQueryString} from '@/api/request/Kernel'
import {expectSuccess, send} from '@/api/request/send'
import {BuildConfig} from '@/config/BuildConfig'
import {getCustomClaim, tryDecodeToken} from '@/identity'
import {getFreshToken} from '@/kernel/freshToken'

export {AMBREL_APPLICATION_ID as SOURCE_APPLICATION_ID} from '@/api/request/Kernel'
export {convertObjectToQueryString}

/** The signed-in user, as the access token names them. */
export type AuthInfo = {jwt: string; companyId: number; userId: number; securityLevelId: number}

export function parseJWT(jwt: string): AuthInfo {
  const claims = tryDecodeToken('accessToken', jwt)
  const claim = (name: string) => getCustomClaim(claims, name) as number
  return {
    jwt,
    companyId: claim('cv_company_id'),
    userId: claim('cv_user_id'),
    securityLevelId: claim('cv_security_level_id'),
  }
}

export const getAuthInfo = async () => parseJWT(await getFreshToken())

export function getApiUrl() {
  // Without `apiUrl`, addresses would be relative, and working time would go to the server of the page.
  if (!BuildConfig.apiUrl) throw new Error('This build has no API_URL')
  return BuildConfig.apiUrl
}

/**
 * Makes HTML harmless in every text of a record. Filtering the whole JSON text would add quotes inside the quotes, and
 * one note could make a whole list unreadable.
 */
export function safeGuardTexts(value: unknown): unknown {
  if (typeof value === 'string') return value.includes('<') ? safeGuardString(value) : value
  if (Array.isArray(value)) return value.map(safeGuardTexts)
  if (typeof value !== 'object' || value === null) return value
  return Object.fromEntries(Object.entries(value).map(([key, member]) => [key, safeGuardTexts(member)]))
}

type Path = (caller: AuthInfo) => string

async function sendOwn(method: string, path: Path, body?: object): Promise<unknown> {
  const caller = await getAuthInfo()
  const {jwt} = caller
  const headers = getHeaders({apiJWT: jwt, apiToken: ''})
  const init = {method, headers, body: JSON.stringify(safeGuardTexts(body))}
  return expectSuccess(send(getApiUrl() + path(caller), init, jwt))
}

/**
 * Sends requests to the time-tracking service. They show and log nothing, so the caller must tell the user of a
 * failure. A refusal rejects with an `ApiError`, a lost connection with its own error.
 */
export const request = {
  get: async <Answer>(path: Path, params?: object) => {
    const content = await sendOwn('GET', caller => path(caller) + convertObjectToQueryString(params))
    // Screens would show "no time". A service that has none answers with an empty list or a 204.
    if (content === undefined) throw new Error('The answer is empty.')
    return safeGuardTexts(content) as Answer
  },
  post: (path: Path, body: object) => sendOwn('POST', path, body),
  patch: (path: Path, body: object) => sendOwn('PATCH', path, body),
}

/** Makes a path to the signed-in user's time tracking. */
export const own =
  (path: string): Path =>
  ({userId}) =>
    `/time-tracking/users/${userId}${path}`

/** Makes a path to the company's settings for time tracking. */
export const organization =
  (path: string): Path =>
  ({companyId}) =>
    `/time-tracking/organizations/${companyId}${path}`

/** Makes a path to the signed-in user's company. */
export const company =
  (path: string): Path =>
  ({companyId}) =>
    `/companies/${companyId}${path}`

/** Makes a path to the company's pay periods. */
export const companyTime =
  (path: string): Path =>
  ({companyId}) =>
    `/time-tracking/companies/${companyId}${path}`
