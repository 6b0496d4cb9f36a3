import {assertConfirmed, reasonIn, the} from './answers'
import {ApiError} from './fetchAndValidate'
import type {ApiResponse} from './httpClient'

/** The content of an answer, if it has any. A refusal rejects with an `ApiError`; nothing is shown or logged. */
export async function expectSuccess(sending: Promise<ApiResponse>): Promise<unknown> {
  const {ok, status, content} = await sending
  if (!ok) throw new ApiError(`The server answered with status ${status}.`, status, reasonIn(content))
  return content
}

/** For the answer to a change. It must have some content, unless its status is 204. */
export async function expectConfirmation(sending: Promise<ApiResponse>) {
  const content = await expectSuccess(sending)
  if ((await sending).status !== 204) assertConfirmed(content)
}

/** For an answer that must hold a record. */
export const expectRecord = async <Row extends object>(sending: Promise<ApiResponse>) =>
  the((await expectSuccess(sending)) as Row)

/** For an answer that must hold a list. */
export async function expectList<Row>(sending: Promise<ApiResponse>): Promise<Row[]> {
  const content = await expectSuccess(sending)
  if (!Array.isArray(content)) throw new Error('The answer is no list.')
  return content
}
