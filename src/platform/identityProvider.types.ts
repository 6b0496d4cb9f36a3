export type Credentials = {
  accessToken: string
  /** May be missing after a refresh. The previous id token then stays valid. */
  idToken?: string
  /** May be missing after a refresh. The previous refresh token then stays valid. */
  refreshToken?: string
  [other: string]: unknown
}

export type AuthorizeRequest = {
  audience: string
  scope: string
  prompt?: string
  parameters?: Record<string, string>
}

/**
 * The hosted identity provider, which uses OpenID Connect with PKCE. If it refuses a request, the function rejects with
 * an error that has `error` and `error_description`. `error` is "a0.session.user_cancelled" if the user closed or
 * cancelled the page. Any other error is not a refusal. It has a `status` if a server answered.
 */
export type IdentityProviderClient = {
  authorize(request: AuthorizeRequest): Promise<Credentials>
  refresh(refreshToken: string, parameters?: Record<string, string>): Promise<Credentials>
  clearSession(): Promise<void>
}

/** Makes the client for an identity provider. A domain without its own scheme is reached over https. */
export type CreateIdentityProviderClient = (domain: string, clientId: string) => IdentityProviderClient
