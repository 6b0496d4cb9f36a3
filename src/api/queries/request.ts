import {stringify} from 'qs'

import {readContent, the} from '@/api/request/answers'
import {getAPIURL, sendAsUser} from '@/api/request/fetchAndValidate'
import root from '@/store'

export type RequestSettings = Omit<RequestInit, 'headers' | 'body'> & {headers?: Record<string, string>}

type Reading = {url: string; queryParams?: object; opts?: RequestSettings}
type Change = {url: string; body?: unknown; opts?: RequestSettings}

/** Makes the query of an address. null becomes an empty value, undefined is left out, a list becomes several pairs. */
const toQuery = (params?: object) => stringify(params, {arrayFormat: 'repeat', addQueryPrefix: true})

function send(method: string, {url, queryParams, body, opts}: Reading & Change) {
  const {apiJWT, apiToken} = root.store.getState().auth
  const token = apiJWT || apiToken
  const headers = {
    ...opts?.headers,
    ...(body !== undefined && {'Content-Type': 'application/json'}),
    Authorization: `Bearer ${token}`,
  }
  // A path may already contain a query. Its signs, such as "?" and "&", stay as they are, and everything else is
  // encoded.
  const address = encodeURI(getAPIURL() + url) + toQuery(queryParams)
  return sendAsUser(address, {method, ...opts, headers, body: JSON.stringify(body)}, token)
}

const change =
  (method: string) =>
  async <Answer = any>(request: Change) =>
    ((await readContent(await send(method, request))) ?? {}) as Answer

const changeForJson =
  (method: string) =>
  async <Answer>(request: Change) =>
    the((await readContent(await send(method, request))) as Answer)

/**
 * Send requests to the REST API as the signed-in user. They show and log nothing. If the server refuses, they reject
 * with an `ApiError`; if the connection is lost, with another error.
 */
export const request = {
  get: async <Answer = any>(reading: Reading) =>
    ((await readContent(await send('GET', reading))) ?? {}) as Answer,
  post: change('POST'),
  put: change('PUT'),
  patch: change('PATCH'),
  delete: change('DELETE'),
}

/** Loads a record or a list. Rejects if the answer contains none. */
export const getJson = async <Answer>(reading: Reading) =>
  the((await readContent(await send('GET', reading))) as Answer)

/** Send a change whose answer must contain the record, or a question that is too long for an address. */
export const postForJson = changeForJson('POST')
export const patchForJson = changeForJson('PATCH')
