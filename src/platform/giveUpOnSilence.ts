export const LONGEST_SILENCE_MS = 60_000

export class SilenceError extends Error {
  name = 'SilenceError'
  message = 'The server did not answer in time.'
}

/** Call this when the connection has shown a sign of life. The wait starts again, with `silenceMs` if that is given. */
type OnSignOfLife = (silenceMs?: number) => void

/**
 * Runs `work` and rejects with `SilenceError` after `silenceMs` without a sign of life, because phones don't notice a
 * dead connection. The signal then aborts the work, so that it can't arrive later after all. The caller can end the
 * work earlier with `cancelled`.
 */
export async function giveUpOnSilence<Result>(
  silenceMs: number,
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
  function waitOn(ms = silenceMs) {
    clearTimeout(timer)
    timer = setTimeout(() => giveUp(new SilenceError()), ms)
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
