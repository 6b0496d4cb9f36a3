/**
 * Yields a valid access token of whoever is signed in, renewed if need be; rejects when there is none. A token that a
 * server has just refused is named in the call and never comes back, however long it seems to be good.
 */
export type TokenSource = (refusedToken?: string) => Promise<string>

const nobodySignedIn: TokenSource = async () => {
  throw new Error('Nobody is signed in')
}

let source = nobodySignedIn

/** Sign-in hands over its token getter here; sign-out calls it without one. */
export function setTokenSource(next: TokenSource = nobodySignedIn) {
  source = next
}

/** Ask at the moment of each request: tokens live for minutes, screens for hours. */
export const getFreshToken: TokenSource = refusedToken => source(refusedToken)
