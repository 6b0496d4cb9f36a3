/**
 * The address at which a phone's app gets the identity provider's answer; registered there for this app. Its scheme is
 * our domain, which no other app claims by accident.
 */
export const SIGN_IN_REDIRECT = 'com.corvane.ambrel://signed-in'
