import {ApiError, reasonIn} from './ApiError'
import {fetchAsUser} from './fetchAsUser'
import {parseAnswer} from './parseAnswer'

/**
 * How any request runs: `send` sends it, and an `expect…` function says what its answer must contain. All other ways to
 * send a REST request are short forms of this, for one group of addresses each.
 *
 *     const asset = await expectRecord<AssetRecord>(send(address, {headers}, token))
 */

/** The answer to a request, whatever its HTTP status. If no answer comes, the request rejects. */
export type ApiResponse<Content = unknown> = {
  status: number
  /** Whether the status is one of success, from 200 to 299. */
  ok: boolean
  /** Usually a record or a list, sometimes a text. undefined if the answer is empty. */
  content: Content
  headers: Record<string, string>
}

/** Sends a request as the signed-in user, and reads its answer. `fetchAsUser` explains the parameters. */
export async function send(...request: Parameters<typeof fetchAsUser>): Promise<ApiResponse> {
  const response = await fetchAsUser(...request)
  const {status, ok, headers} = response
  return {
    status,
    ok,
    content: await getResponseContent(response),
    headers: Object.fromEntries(headers.entries()),
  }
}

/** Reads an answer: usually JSON, sometimes plain text. Resolves with undefined if it is empty. */
export async function getResponseContent(response: Response): Promise<unknown> {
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
 * Resolves with the content of an answer, or with undefined if it is empty. After the status 204, "no content",
 * resolves with null. Rejects with an `ApiError` if the status tells of a failure.
 */
export async function expectSuccess(sending: Promise<ApiResponse>): Promise<unknown> {
  const {ok, status, content} = await sending
  if (ok) return status === 204 ? null : content
  const reason = reasonIn(content)
  const words =
    typeof content === 'object' && content !== null
      ? JSON.stringify((content as {message?: unknown}).message || content)
      : `The server answered with status ${status}.`
  throw new ApiError(reason ?? words, status, reason)
}

/** Returns the record or list in an answer. Throws if there is none: then the request has failed, even with a 200. */
export function required<Content>(content: Content): Content {
  if (typeof content !== 'object' || content === null) throw new Error('The answer lacks what was asked for.')
  return content
}

/** Resolves with the record in an answer. Rejects if there is none. */
export const expectRecord = async <Row>(sending: Promise<ApiResponse>) =>
  required((await expectSuccess(sending)) as Row)

/** Resolves with the list in an answer. Rejects if there is none. */
export async function expectList<Row>(sending: Promise<ApiResponse>): Promise<Row[]> {
  const content = await expectSuccess(sending)
  if (!Array.isArray(content)) throw new Error('The answer is no list.')
  return content
}
