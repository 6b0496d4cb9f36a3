const LATEST_MS = 500

/** Runs the work when no animation or touch needs the thread, at the latest after half a second. */
export function whenIdle(work: () => void) {
  if (typeof requestIdleCallback === 'function') requestIdleCallback(work, {timeout: LATEST_MS})
  else setTimeout(work, 0)
}
