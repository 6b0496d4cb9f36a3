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

const requiredFields = ['email', 'fullName', 'userId', 'companyId', 'securityLevelId'] as const

/** Returns the whole number at the start of a claim, or undefined if there is none or the claim is the number 0. */
function parseNumber(value: unknown) {
  const number = value ? parseInt(String(value), 10) : NaN
  return Number.isNaN(number) ? undefined : number
}

const claimsOfBothTokens = (payload: TokenPayload) => ({
  userId: parseNumber(getCustomClaim(payload, 'cv_user_id')),
  companyId: parseNumber(getCustomClaim(payload, 'cv_company_id')),
  securityLevelId: parseNumber(getCustomClaim(payload, 'cv_security_level_id')),
  fullName: getCustomClaim(payload, 'cv_user_name'),
  email: getCustomClaim(payload, 'cv_user_email'),
})

const extractIdentityFromAccessToken = (token: string) =>
  claimsOfBothTokens(tryDecodeToken('accessToken', token))

function extractIdentityFromIdToken(token: string) {
  const payload = tryDecodeToken('idToken', token)
  return {
    ...claimsOfBothTokens(payload),
    identityId: getCustomClaim(payload, 'cv_identity_id'),
    companyName: getCustomClaim(payload, 'cv_company_name'),
    readOnly: getCustomClaim(payload, 'cv_read_only'),
  }
}

const findMissingIdentityFields = (identity: object) => requiredFields.filter(field => !(field in identity))

const present = (fields: object) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined))

/** Reads the user's identity from both tokens. If they differ, the id token counts. Rejects if a value is missing. */
export async function tryExtractIdentity(accessToken: string, idToken: string): Promise<Identity> {
  const identity = {
    ...present(extractIdentityFromAccessToken(accessToken)),
    ...present(extractIdentityFromIdToken(idToken)),
  }
  const missingFields = findMissingIdentityFields(identity)
  if (missingFields.length > 0) throw new MalformedIdentityError(missingFields, identity)
  return identity as Identity
}

/** Whether somebody else uses the app as this user (mimicry): the id token then has that person's email address. */
export function isMimicSession(idToken: string, identity: Identity) {
  const {email} = tryDecodeToken('idToken', idToken)
  if (!email) throw new Error('The id token has no email claim')
  return email.toLocaleLowerCase() !== identity.email.toLocaleLowerCase()
}
