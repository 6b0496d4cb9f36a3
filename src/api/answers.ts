/** A gateway's own web page. Its type doesn't tell: some real answers are sent as text/html too. */
export const isPage = (text: string) => /^\s*<(!doctype|html)/i.test(text)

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
