export const FRESH_FOR_MS = 60_000

/** Whether it is worth another look when its user comes back: a glance at another app makes nothing old. */
export const isOld = (loadedAt: number) => Date.now() - loadedAt > FRESH_FOR_MS
