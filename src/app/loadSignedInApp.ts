/** Most of the app: all that lies behind the login. Absent until it is loaded. */
export let signedInApp: typeof import('./SignedInApp') | undefined

/**
 * The login screen is drawn without it, and has it loaded meanwhile. Whoever signs in waits for it.
 *
 * This is the app's one `import()`: what two of them had in common, the bundler would load before the login screen.
 * A screen that should be read only when it is opened is loaded by a `require` in a function.
 */
export async function loadSignedInApp() {
  signedInApp ??= await import('./SignedInApp')
}
