import {SessionRefusedError} from '@/identity/errors'
import {isHtmlPage} from '@/platform/isHtmlPage'
import {FORBIDDEN} from '@/store/toast'

/** The server has answered that a request has failed. If no answer came, requests reject with other errors. */
export class ApiError extends Error {
  name = 'ApiError'

  constructor(
    message: string,
    readonly status: number,
    /** The message of the server, if it sent one. */
    readonly reason?: string,
  ) {
    super(message)
  }
}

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

/**
 * Throws an error that looks like a refusal of the server. For a change that must not be made, although the server
 * would accept it.
 */
export function refuse(reason: string): never {
  throw new ApiError(reason, 409, reason)
}

/** Returns the message in an answer, for the user to read. undefined if there is none. */
export function reasonIn(content: unknown): string | undefined {
  const words = typeof content === 'string' ? content : (content as {message?: unknown} | undefined)?.message
  return typeof words === 'string' && words.trim() !== '' && !isHtmlPage(words) ? words : undefined
}

/**
 * Returns why the server refused a request, in its own words, for the user to read. Returns undefined after any other
 * failure: then trying again may help, and the caller has to find the words. `error` may also be the plain answer of
 * the server, because the thunks of the store reject with it.
 */
export function refusalOf(error: unknown) {
  if (!(error instanceof Error)) return reasonIn(error)
  if (error instanceof SessionRefusedError) return error.advice
  return error instanceof ApiError && isRefusal(error) ? error.reason : undefined
}

/** Returns the text that tells the user of a failure: why the server refused, or else `problem`. */
export function explain(error: unknown, problem: string) {
  if (!isRefusal(error)) return refusalOf(error) ?? `${problem} Please try again.`
  return refusalOf(error) ?? ((error as ApiError).status === 403 ? FORBIDDEN : problem)
}
