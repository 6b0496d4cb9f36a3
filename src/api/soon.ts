export const SOON_MS = 5_000

/** The result, or nothing if that takes long: no change of the user's time waits for what it can do without. */
export const soon = <Result>(result: Promise<Result>) =>
  Promise.race([result, new Promise<undefined>(resolve => setTimeout(resolve, SOON_MS, undefined))])
