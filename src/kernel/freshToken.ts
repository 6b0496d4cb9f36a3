/**
 * Resolves with a valid access token of the signed-in user, renewed if necessary. Rejects if nobody is signed in. If a
 * server has just refused a token, pass that token: it is never returned again, even if it has not expired.
 */
export type TokenSource = (refusedToken?: string) => Promise<string>

const nobodySignedIn: TokenSource = async () => {
  throw new Error('Nobody is signed in')
}

let source = nobodySignedIn

/** Sets the function that gets the tokens. A sign-in passes its own function, a sign-out passes none. */
export function setTokenSource(next: TokenSource = nobodySignedIn) {
  source = next
}

/**
 * Resolves with a valid access token of the signed-in user. Call this again for each request: a token is valid for
 * minutes, but a screen may be open for hours.
 */
export const getFreshToken: TokenSource = refusedToken => source(refusedToken)
