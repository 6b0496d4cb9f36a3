import {stringify} from 'qs'

import {readConfirmation} from '@/api/request/answers'
import {ApiError, failureOf, getHeaders, safeGuardString} from '@/api/request/fetchAndValidate'
import {fetchAsUser} from '@/api/request/fetchAsUser'
import {parseAnswer} from '@/api/request/parseAnswer'
import {BuildConfig} from '@/config/BuildConfig'
import {getCustomClaim, tryDecodeToken} from '@/identity'
import {getFreshToken} from '@/kernel/freshToken'

export {AMBREL_APPLICATION_ID as SOURCE_APPLICATION_ID} from '@/api/request/Kernel'

/** Who asks, as the access token says it. */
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
  // A relative address would send working time to whoever serves the page.
  if (!BuildConfig.apiUrl) throw new Error('This build has no API_URL')
  return BuildConfig.apiUrl
}

export async function validateResponse(response: Response) {
  if (response.ok) return response
  const {reason} = await failureOf(response)
  throw new ApiError(response.statusText, response.status, reason)
}

/**
 * Makes markup inert in every text of a record. Filtering its JSON as a whole would put quotes between the quotes,
 * and one note could make a whole list unreadable.
 */
export function safeGuardTexts(value: unknown): unknown {
  if (typeof value === 'string') return value.includes('<') ? safeGuardString(value) : value
  if (Array.isArray(value)) return value.map(safeGuardTexts)
  if (typeof value !== 'object' || value === null) return value
  return Object.fromEntries(Object.entries(value).map(([key, member]) => [key, safeGuardTexts(member)]))
}

export const safeGuardResponse = <Answer>(text: string) => safeGuardTexts(parseAnswer(text)) as Answer

/** A missing value is left out; a list gives one pair for each element. */
export const convertObjectToQueryString = (params?: object) =>
  stringify(params, {addQueryPrefix: true, arrayFormat: 'repeat'})

type Path = (caller: AuthInfo) => string

async function send(method: string, path: Path, body?: object) {
  const caller = await getAuthInfo()
  const {jwt} = caller
  const response = await fetchAsUser(
    getApiUrl() + path(caller),
    {
      method,
      headers: getHeaders({apiJWT: jwt, apiToken: ''}),
      ...(body && {body: JSON.stringify(safeGuardTexts(body))}),
    },
    jwt,
  )
  return validateResponse(response)
}

const change =
  (method: string) =>
  async (path: Path, body: object): Promise<unknown> =>
    readConfirmation(await send(method, path, body))

/**
 * Requests to the time-tracking service. They show and log nothing: a refusal rejects with an `ApiError`, a lost
 * connection with its own error.
 */
export const request = {
  get: async <Answer>(path: Path, params?: object) => {
    const response = await send('GET', caller => path(caller) + convertObjectToQueryString(params))
    return safeGuardResponse<Answer>(await response.text())
  },
  post: change('POST'),
  patch: change('PATCH'),
}

/** A path below the caller's own time tracking. */
export const own =
  (path: string): Path =>
  ({userId}) =>
    `/time-tracking/users/${userId}${path}`

/** A path below the settings that the caller's company has for time tracking. */
export const organization =
  (path: string): Path =>
  ({companyId}) =>
    `/time-tracking/organizations/${companyId}${path}`

/** A path below the caller's company. */
export const company =
  (path: string): Path =>
  ({companyId}) =>
    `/companies/${companyId}${path}`

/** The company's pay periods. */
export const companyTime =
  (path: string): Path =>
  ({companyId}) =>
    `/time-tracking/companies/${companyId}${path}`
