/**
 * The address to which the identity provider sends its answer on phones. It is registered there for this app. Its
 * scheme is our domain, so that no other app uses it by accident.
 */
export const SIGN_IN_REDIRECT = 'com.corvane.ambrel://signed-in'
