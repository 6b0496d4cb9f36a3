/** The server was too slow to listen, or is too busy: it has not said no. */
const LATER = [408, 429]

/**
 * The server has said no, and would say it again. Of any other failure nobody knows whether the server had already done
 * its work.
 */
export const isRefusal = (error: unknown) => {
  const {status} = (error ?? {}) as {status?: unknown}
  return typeof status === 'number' && status >= 400 && status < 500 && !LATER.includes(status)
}
