import {assertConfirmed, reasonIn, the} from './answers'
import {ApiError} from './fetchAndValidate'
import type {ApiResponse} from './httpClient'

/** What a plain answer holds, if anything. A refusal rejects with an `ApiError`; nothing is shown or logged. */
export async function expectSuccess(sending: Promise<ApiResponse>): Promise<unknown> {
  const {ok, status, content} = await sending
  if (!ok) throw new ApiError(`The server answered with status ${status}.`, status, reasonIn(content))
  return content
}

/** The same for a change. Only with "no content" for its status the answer may hold nothing. */
export async function expectConfirmation(sending: Promise<ApiResponse>) {
  const content = await expectSuccess(sending)
  if ((await sending).status !== 204) assertConfirmed(content)
}

/** The same where the answer must hold a record. */
export const expectRecord = async <Row extends object>(sending: Promise<ApiResponse>) =>
  the((await expectSuccess(sending)) as Row)

/** The same where it must hold a list. */
export async function expectList<Row>(sending: Promise<ApiResponse>): Promise<Row[]> {
  const content = await expectSuccess(sending)
  if (!Array.isArray(content)) throw new Error('The answer is no list.')
  return content
}
