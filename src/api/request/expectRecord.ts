import {assertConfirmed, reasonIn, the} from './answers'
import {ApiError} from './fetchAndValidate'
import type {ApiResponse} from './httpClient'

/**
 * Resolves with the content of an answer, or with undefined if it is empty. Rejects with an `ApiError` if the status
 * tells of a failure. Shows and logs nothing.
 */
export async function expectSuccess(sending: Promise<ApiResponse>): Promise<unknown> {
  const {ok, status, content} = await sending
  if (!ok) throw new ApiError(`The server answered with status ${status}.`, status, reasonIn(content))
  return content
}

/** Checks the answer to a change. Rejects if the change has failed, or if the answer is empty and not a 204. */
export async function expectConfirmation(sending: Promise<ApiResponse>) {
  const content = await expectSuccess(sending)
  if ((await sending).status !== 204) assertConfirmed(content)
}

/** Resolves with the record in an answer. Rejects if there is none. */
export const expectRecord = async <Row extends object>(sending: Promise<ApiResponse>) =>
  the((await expectSuccess(sending)) as Row)

/** Resolves with the list in an answer. Rejects if there is none. */
export async function expectList<Row>(sending: Promise<ApiResponse>): Promise<Row[]> {
  const content = await expectSuccess(sending)
  if (!Array.isArray(content)) throw new Error('The answer is no list.')
  return content
}
