import type {AuthorizeRequest, Credentials} from '@/platform/identityProvider.types'
import type {SecureStore} from '@/platform/secureStore.types'

import type {SessionCredentials} from '../auth0Service'

export const API_URL = 'https://api.test'

export const ADA = {userId: 7, email: 'ada@test'}
export const BEN = {userId: 8, email: 'ben@test'}
type Person = typeof ADA

const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64url')
export const makeToken = (claims: object) => `${encode({alg: 'none'})}.${encode(claims)}.signature`

let issued = 0

type IssueOptions = {
  lifetimeMs?: number
  /** How many milliseconds the provider's clock is ahead of the clock of this device. */
  aheadMs?: number
  /** The email address of the person who really signs in, if that is another person. */
  by?: string
  claims?: object
}

/** Makes tokens like those of the identity provider. */
export function credentialsOf(
  {userId, email}: Person,
  {lifetimeMs = 3_600_000, aheadMs = 0, by = email, claims = {}}: IssueOptions = {},
): SessionCredentials {
  const iat = (Date.now() + aheadMs) / 1000
  const shared = {
    iat,
    exp: iat + lifetimeMs / 1000,
    jti: ++issued,
    [`${API_URL}/cv_user_id`]: userId,
    [`${API_URL}/cv_company_id`]: 3,
    [`${API_URL}/cv_security_level_id`]: 1,
    [`${API_URL}/cv_user_name`]: email,
    [`${API_URL}/cv_user_email`]: email,
    ...claims,
  }
  return {
    accessToken: makeToken(shared),
    idToken: makeToken({...shared, email: by}),
    refreshToken: `refresh-${issued}`,
  }
}

const contents = new Map<string, string>()

export const secureStore: SecureStore & {contents: typeof contents} = {
  contents,
  getItem: async key => contents.get(key) ?? null,
  setItem: async (key, value) => void contents.set(key, value),
  removeItem: async key => void contents.delete(key),
}

export function storeSession({accessToken, idToken, refreshToken}: ReturnType<typeof credentialsOf>) {
  Object.entries({accessToken, idToken, refreshToken}).forEach(([key, value]) => contents.set(key, value))
}

/** Stands in for the provider's sign-in page and token endpoint. Each test sets their answers. */
export const provider = {
  authorize: jest.fn<Promise<Credentials>, [AuthorizeRequest]>(),
  refresh: jest.fn<Promise<Credentials>, [string, Record<string, string>?]>(),
  clearSession: jest.fn(async () => {}),
}

export const refused = (error: string) => Object.assign(new Error(error), {error, error_description: error})
export const cancelled = refused('a0.session.user_cancelled')
export const noNetwork = new TypeError('Network request failed')

export function later<Value>() {
  let resolve!: (value: Value) => void
  const promise = new Promise<Value>(settle => (resolve = settle))
  return {promise, resolve}
}
