/**
 * Cancels the work that awaits this, because its user has signed out: the promise never settles. If it rejected, a
 * `catch` would show its message to the next user, and work of several steps would send the next one in their name.
 *
 * `finally` doesn't run either. So if something outside the screens and the store waits for such work, `signOutSteps`
 * must clear it.
 */
export const cancelWork = () => new Promise<never>(() => {})
