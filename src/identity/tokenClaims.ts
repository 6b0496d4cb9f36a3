import {jwtDecode} from 'jwt-decode'

import {BuildConfig} from '@/config/BuildConfig'

import {errorFromUnknown, NonDecodableTokenError} from './errors'

export type TokenPayload = {
  /** Seconds since 1970, like `iat`, the moment of issue. */
  exp?: number
  iat?: number
  email?: string
  [claim: string]: unknown
}

/** Reads a token without checking its signature: that is the servers' affair. */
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

/** For how many milliseconds a token is good once it has arrived. By the issuer's clock: this device's may be wrong. */
export const lifetimeOf = ({exp = Infinity, iat}: TokenPayload, receivedAt: number) =>
  exp * 1000 - (iat ? iat * 1000 : receivedAt)

const originOf = (url = '') => url.match(/^[a-z]+:\/\/[^/?#]+/i)?.[0]

/** One of the platform's own claims, such as "cv_user_id". They are named after the API that the token is for. */
export const getCustomClaim = (payload: TokenPayload, name: string) =>
  payload[`${originOf(BuildConfig.apiUrl)}/${name}`] ?? undefined
