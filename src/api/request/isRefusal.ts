/** With 408 and 429, the server has waited too long for the request or is too busy. It has not refused the request. */
const LATER = [408, 429]

/**
 * Whether the server has refused a request and would refuse it again. After any other failure, the server may have
 * carried out the request nevertheless.
 */
export const isRefusal = (error: unknown) => {
  const {status} = (error ?? {}) as {status?: unknown}
  return typeof status === 'number' && status >= 400 && status < 500 && !LATER.includes(status)
}
