export const LONGEST_SILENCE_MS = 60_000

export class SilenceError extends Error {
  name = 'SilenceError'
  message = 'The server did not answer in time.'
}

/** Tells that the connection is alive: from now on it may be silent for so long again. */
type OnSignOfLife = (silenceMs?: number) => void

/**
 * Waits for work whose connection may go silent for good, as phones never notice. After `silenceMs` without a sign of
 * life this rejects and the signal aborts the work: what is given up must not arrive later all the same. `cancelled`
 * is the caller's own way to end it.
 */
export async function giveUpOnSilence<Result>(
  silenceMs: number,
  work: (signal: AbortSignal, onSignOfLife: OnSignOfLife) => Promise<Result>,
  cancelled?: AbortSignal | null,
): Promise<Result> {
  const connection = new AbortController()
  let giveUp = (_reason: Error) => {}
  // Not every runtime ends a wait for the rest of an answer when its signal aborts.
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
