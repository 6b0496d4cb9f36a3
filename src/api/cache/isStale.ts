export const FRESH_FOR_MS = 60_000

/** Whether data should be loaded again when the user comes back to the app: not after a short look at another app. */
export const isStale = (loadedAt: number) => Date.now() - loadedAt > FRESH_FOR_MS
