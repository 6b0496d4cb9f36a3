import {isPage} from '@/platform/isPage'

import {parseAnswer} from './parseAnswer'

/**
 * Reads the content of an answer: usually JSON, sometimes plain text. Resolves with undefined if the answer is empty,
 * as after many successful changes.
 */
export async function readContent(response: Response): Promise<unknown> {
  const text = await response.text()
  if (text.trim() === '') return undefined
  try {
    return parseAnswer(text)
  } catch {
    // If the connection breaks, Android phones hand over the part that has arrived as if it were the whole answer.
    if (response.ok && /^\s*[[{"]/.test(text)) throw new Error('Only a part of the answer has arrived.')
    return text
  }
}

/**
 * Throws if the answer to a change is empty. A status of 200 alone proves nothing, because it may come from a gateway
 * and not from the server.
 */
export function assertConfirmed(content: unknown) {
  if (content === undefined) throw new Error('The server has not confirmed the change.')
}

/** Reads the answer to a change. Rejects if the answer is empty, unless its status is 204, "no content". */
export async function readConfirmation(response: Response) {
  const content = await readContent(response)
  if (response.status !== 204) assertConfirmed(content)
  return content
}

/** Returns the message in an answer, for the user to read. undefined if there is none. */
export function reasonIn(content: unknown): string | undefined {
  const words = typeof content === 'string' ? content : (content as {message?: unknown} | undefined)?.message
  return typeof words === 'string' && words.trim() !== '' && !isPage(words) ? words : undefined
}

/** Returns the record or list in an answer. Throws if there is none: then the request has failed, even with a 200. */
export function the<Content>(content: Content): Content {
  if (typeof content !== 'object' || content === null) throw new Error('The answer lacks what was asked for.')
  return content
}
