import {jwtDecode} from 'jwt-decode'

import {BuildConfig} from '@/config/BuildConfig'

import {errorFromUnknown, NonDecodableTokenError} from './errors'

export type TokenPayload = {
  /** When the token expires, in seconds since 1970. */
  exp?: number
  /** When the token was issued, in seconds since 1970. */
  iat?: number
  email?: string
  [claim: string]: unknown
}

/** Reads a token. It does not check the signature, because the servers do that. Throws if the token can't be read. */
export function tryDecodeToken(tokenName: string, token: string): TokenPayload {
  let payload: unknown
  try {
    payload = jwtDecode(token)
  } catch (error) {
    throw new NonDecodableTokenError(tokenName, errorFromUnknown(error))
  }
  if (typeof payload !== 'object' || payload === null || Object.keys(payload).length === 0)
    throw new NonDecodableTokenError(tokenName)
  return payload as TokenPayload
}

/**
 * Returns how many milliseconds a token is valid after it has arrived. It compares only times of the issuer's clock,
 * because the clock of this device may be wrong.
 */
export const lifetimeOf = ({exp = Infinity, iat}: TokenPayload, receivedAt: number) =>
  exp * 1000 - (iat ? iat * 1000 : receivedAt)

const originOf = (url = '') => url.match(/^[a-z]+:\/\/[^/?#]+/i)?.[0]

/** Returns one of the platform's own claims, such as "cv_user_id". Its full name begins with the address of the API. */
export const getCustomClaim = (payload: TokenPayload, name: string) =>
  payload[`${originOf(BuildConfig.apiUrl)}/${name}`] ?? undefined
