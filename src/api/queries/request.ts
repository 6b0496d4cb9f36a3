import {stringify} from 'qs'

import {getAPIURL} from '@/api/request/fetchAndValidate'
import {expectRecord, expectSuccess, send} from '@/api/request/send'
import root from '@/store'

export type RequestSettings = Omit<RequestInit, 'headers' | 'body'> & {headers?: Record<string, string>}

type Reading = {url: string; queryParams?: object; opts?: RequestSettings}
type Change = {url: string; body?: unknown; opts?: RequestSettings}

function sendTo(method: string, {url, queryParams, body, opts}: Reading & Change) {
  const {apiJWT, apiToken} = root.store.getState().auth
  const token = apiJWT || apiToken
  const headers = {
    ...opts?.headers,
    ...(body !== undefined && {'Content-Type': 'application/json'}),
    Authorization: `Bearer ${token}`,
  }
  // null becomes an empty value, undefined is left out, a list becomes several pairs.
  const query = stringify(queryParams, {arrayFormat: 'repeat', addQueryPrefix: true})
  // A path may already contain a query. Its signs, such as "?" and "&", stay as they are, and everything else is
  // encoded.
  const address = encodeURI(getAPIURL() + url) + query
  return send(address, {method, ...opts, headers, body: JSON.stringify(body)}, token)
}

const forAnything =
  <Request extends Reading | Change>(method: string) =>
  async <Answer = any>(request: Request) =>
    ((await expectSuccess(sendTo(method, request))) ?? {}) as Answer

const forRecord =
  <Request extends Reading | Change>(method: string) =>
  <Answer>(request: Request) =>
    expectRecord<Answer>(sendTo(method, request))

/**
 * Send requests to the REST API as the signed-in user. They show and log nothing. If the server refuses, they reject
 * with an `ApiError`; if the connection is lost, with another error. An empty answer becomes an empty record.
 */
export const request = {
  get: forAnything<Reading>('GET'),
  post: forAnything<Change>('POST'),
  put: forAnything<Change>('PUT'),
  patch: forAnything<Change>('PATCH'),
  delete: forAnything<Change>('DELETE'),
}

/** Loads a record or a list. Rejects if the answer contains none. */
export const getJson = forRecord<Reading>('GET')

/** Sends a change whose answer must contain the record, or a question that is too long for an address. */
export const postForJson = forRecord<Change>('POST')
