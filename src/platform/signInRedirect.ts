/** The address at which a phone's app gets the identity provider's answer; registered there for this app. */
export const SIGN_IN_REDIRECT = 'ambrel://signed-in'
