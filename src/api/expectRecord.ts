import {reasonIn, the} from './answers'
import {ApiError} from './fetchAndValidate'
import type {ApiResponse} from './httpClient'

/** The record that a plain answer must hold. A refusal rejects with an `ApiError`; nothing is shown or logged. */
export async function expectRecord<Row extends object>(sending: Promise<ApiResponse>): Promise<Row> {
  const {ok, status, content} = await sending
  if (!ok) throw new ApiError(`The server answered with status ${status}.`, status, reasonIn(content))
  return the(content as Row)
}
