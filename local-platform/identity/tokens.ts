import {createHmac} from 'node:crypto'

// Never changes, so that users stay signed in when the local platform restarts. It only protects made-up data.
const SECRET = 'local-platform'

export type Claims = {exp?: number; aud?: string | string[]; [claim: string]: unknown}

const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64url')
const signatureOf = (text: string) => createHmac('sha256', SECRET).update(text).digest('base64url')

export function signToken(claims: Claims) {
  const text = `${encode({alg: 'HS256', typ: 'JWT'})}.${encode(claims)}`
  return `${text}.${signatureOf(text)}`
}

/** Returns the claims of a token. Returns undefined if the token has expired or was not signed by `signToken`. */
export function readToken(token: string): Claims | undefined {
  const [header, payload, signature] = token.split('.')
  if (!signature || signature !== signatureOf(`${header}.${payload}`)) return undefined
  const claims: Claims = JSON.parse(Buffer.from(payload, 'base64url').toString())
  return claims.exp && claims.exp * 1000 < Date.now() ? undefined : claims
}
