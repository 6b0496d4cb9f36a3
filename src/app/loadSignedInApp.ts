/** Everything behind the login, which is most of the app. Undefined until it is loaded. */
export let signedInApp: typeof import('./SignedInApp') | undefined

/**
 * Loads everything behind the login, while the login screen is shown. The sign-in waits for it.
 *
 * Don't add a second `import()`: the bundler would load the code that both share before the login screen. To load a
 * screen only when it is opened, use `require` in a function.
 */
export async function loadSignedInApp() {
  signedInApp ??= await import('./SignedInApp')
}
