/** `name` is what the phones' own projects start; `displayName` is what users read. */
export const appName = {name: 'quorbelmobile', displayName: 'Ambrel'}
