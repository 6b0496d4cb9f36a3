/** Yields a valid access token of whoever is signed in, renewed if need be; rejects when there is none. */
export type TokenSource = () => Promise<string>

const nobodySignedIn: TokenSource = async () => {
  throw new Error('Nobody is signed in')
}

let source = nobodySignedIn

/** Sign-in hands over its token getter here; sign-out calls it without one. */
export function setTokenSource(next: TokenSource = nobodySignedIn) {
  source = next
}

/** Ask at the moment of each request: tokens live for minutes, screens for hours. */
export const getFreshToken: TokenSource = () => source()
