import {isPage} from '@/platform/isPage'

import {parseAnswer} from './parseAnswer'

/** What an answer says: JSON as a rule, sometimes plain words, and nothing after many a success. */
export async function readContent(response: Response): Promise<unknown> {
  const text = await response.text()
  if (text.trim() === '') return undefined
  try {
    return parseAnswer(text)
  } catch {
    // When the connection breaks, an Android phone hands over what came before as if it were all.
    if (response.ok && /^\s*[[{"]/.test(text)) throw new Error('Only a part of the answer has arrived.')
    return text
  }
}

/** Any gateway can say "200". A change has happened when the server has a word to say about it. */
export function assertConfirmed(content: unknown) {
  if (content === undefined) throw new Error('The server has not confirmed the change.')
}

/** What the answer to a change says. Only with "no content" for its status it may be nothing. */
export async function readConfirmation(response: Response) {
  const content = await readContent(response)
  if (response.status !== 204) assertConfirmed(content)
  return content
}

/** The server's own words in an answer, if it has any. */
export function reasonIn(content: unknown): string | undefined {
  const words = typeof content === 'string' ? content : (content as {message?: unknown} | undefined)?.message
  return typeof words === 'string' && words.trim() !== '' && !isPage(words) ? words : undefined
}

/** The record, or the records, that a request is for. Without any it has not succeeded, whatever its status. */
export function the<Content>(content: Content): Content {
  if (typeof content !== 'object' || content === null) throw new Error('The answer lacks what was asked for.')
  return content
}
