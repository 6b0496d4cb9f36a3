import {MalformedIdentityError} from './errors'
import {getCustomClaim, tryDecodeToken, type TokenPayload} from './tokenClaims'

/** The signed-in user as the tokens describe them. */
export type Identity = {
  userId: number
  companyId: number
  securityLevelId: number
  fullName: string
  email: string
  identityId?: unknown
  companyName?: string
  readOnly?: unknown
}

const REQUIRED_FIELDS = ['email', 'fullName', 'userId', 'companyId', 'securityLevelId'] as const

/** The whole number that a claim begins with; the number 0 stands for none. */
function parseNumber(value: unknown) {
  const number = value ? parseInt(String(value), 10) : NaN
  return Number.isNaN(number) ? undefined : number
}

const identityClaims = (payload: TokenPayload) => ({
  userId: parseNumber(getCustomClaim(payload, 'cv_user_id')),
  companyId: parseNumber(getCustomClaim(payload, 'cv_company_id')),
  securityLevelId: parseNumber(getCustomClaim(payload, 'cv_security_level_id')),
  fullName: getCustomClaim(payload, 'cv_user_name'),
  email: getCustomClaim(payload, 'cv_user_email'),
})

const idTokenClaims = (payload: TokenPayload) => ({
  ...identityClaims(payload),
  identityId: getCustomClaim(payload, 'cv_identity_id'),
  companyName: getCustomClaim(payload, 'cv_company_name'),
  readOnly: getCustomClaim(payload, 'cv_read_only'),
})

const present = (fields: object) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined))

/** What either token tells; where both do, the id token wins. */
export async function tryExtractIdentity(accessToken: string, idToken: string): Promise<Identity> {
  const identity = {
    ...present(identityClaims(tryDecodeToken('accessToken', accessToken))),
    ...present(idTokenClaims(tryDecodeToken('idToken', idToken))),
  }
  const missingFields = REQUIRED_FIELDS.filter(field => !(field in identity))
  if (missingFields.length > 0) throw new MalformedIdentityError(missingFields, identity)
  return identity as Identity
}
