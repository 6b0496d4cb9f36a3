/** `name` is the component that the native projects start. `displayName` is the name that users read. */
export const appName = {name: 'quorbelmobile', displayName: 'Ambrel'}
