export type Credentials = {
  accessToken: string
  /** A refresh may leave out these two: those of before then stay valid. */
  idToken?: string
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
 * `error` and `error_description`; `error` is "a0.session.user_cancelled" when the user closed or cancelled the page.
 * Any other failure refuses nothing; it has a `status` if something answered.
 */
export type IdentityProviderClient = {
  authorize(request: AuthorizeRequest): Promise<Credentials>
  refresh(refreshToken: string, parameters?: Record<string, string>): Promise<Credentials>
  clearSession(): Promise<void>
}

/** A domain that names its own scheme keeps it; any other is reached over https. */
export type CreateIdentityProviderClient = (domain: string, clientId: string) => IdentityProviderClient
