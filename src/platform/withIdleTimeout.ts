export const IDLE_TIMEOUT_MS = 60_000

export class IdleTimeoutError extends Error {
  name = 'IdleTimeoutError'
  message = 'The server did not answer in time.'
}

/** Call this when the connection has shown a sign of life. The wait starts again, with `idleMs` if that is given. */
type OnSignOfLife = (idleMs?: number) => void

/**
 * Runs `work` and rejects with `IdleTimeoutError` after `idleMs` without a sign of life, because phones don't notice a
 * dead connection. The signal then aborts the work, so that it can't arrive later after all. The caller can end the
 * work earlier with `cancelled`.
 */
export async function withIdleTimeout<Result>(
  idleMs: number,
  work: (signal: AbortSignal, onSignOfLife: OnSignOfLife) => Promise<Result>,
  cancelled?: AbortSignal | null,
): Promise<Result> {
  const connection = new AbortController()
  let giveUp = (_reason: Error) => {}
  // Some runtimes keep waiting for the rest of an answer after the signal has aborted. This promise ends that wait.
  const end = new Promise<never>((_, reject) => {
    giveUp = reason => {
      reject(reason)
      connection.abort()
    }
  })

  let timer: ReturnType<typeof setTimeout> | undefined
  function waitOn(ms = idleMs) {
    clearTimeout(timer)
    timer = setTimeout(() => giveUp(new IdleTimeoutError()), ms)
  }
  const cancel = () => giveUp(cancelled?.reason ?? new Error('The request was cancelled.'))
  cancelled?.addEventListener('abort', cancel)
  if (cancelled?.aborted) cancel()

  waitOn()
  try {
    return await Promise.race([end, work(connection.signal, waitOn)])
  } finally {
    clearTimeout(timer)
    cancelled?.removeEventListener('abort', cancel)
  }
}
