export type Credentials = {
  accessToken: string
  idToken: string
  /** A refresh may leave it out: the one that was used then stays valid. */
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
 * The hosted identity provider over OpenID Connect with PKCE. Its refusals reject with a record that has
 * `error` and `error_description`; `error` is "a0.session.user_cancelled" when the user closed the page.
 */
export type IdentityProviderClient = {
  authorize(request: AuthorizeRequest): Promise<Credentials>
  refresh(refreshToken: string, parameters?: Record<string, string>): Promise<Credentials>
  clearSession(): Promise<void>
}

/** A domain that names its own scheme keeps it; any other is reached over https. */
export type CreateIdentityProviderClient = (domain: string, clientId: string) => IdentityProviderClient
