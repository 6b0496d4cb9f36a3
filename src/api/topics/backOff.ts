const LONGEST_MS = 30_000

/** Waits before the next attempt to connect, longer each time. Partly random, or all phones would connect at once. */
export function backOff(attempt: number, signal: AbortSignal) {
  const milliseconds = Math.min(1000 * 2 ** attempt, LONGEST_MS) * (0.5 + Math.random() / 2)
  return new Promise<void>(resolve => {
    function finish() {
      clearTimeout(timer)
      signal.removeEventListener('abort', finish)
      resolve()
    }
    const timer = setTimeout(finish, milliseconds)
    signal.addEventListener('abort', finish)
  })
}
