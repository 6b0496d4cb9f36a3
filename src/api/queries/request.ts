import {stringify} from 'qs'

import {readContent, the} from '@/api/request/answers'
import {getAPIURL, sendAsUser} from '@/api/request/fetchAndValidate'
import root from '@/store'

export type RequestSettings = Omit<RequestInit, 'headers' | 'body'> & {headers?: Record<string, string>}

type Reading = {url: string; queryParams?: object; opts?: RequestSettings}
type Change = {url: string; body?: unknown; opts?: RequestSettings}

/** null is sent as an empty value, a missing value not at all, a list as one pair per element. */
const toQuery = (params?: object) => stringify(params, {arrayFormat: 'repeat', addQueryPrefix: true})

function send(method: string, {url, queryParams, body, opts}: Reading & Change) {
  const {apiJWT, apiToken} = root.store.getState().auth
  const token = apiJWT || apiToken
  const headers = {
    ...opts?.headers,
    ...(body !== undefined && {'Content-Type': 'application/json'}),
    Authorization: `Bearer ${token}`,
  }
  // A path may hold a query written by hand: its own signs stay, all else is encoded.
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
 * Requests to the REST API as the signed-in user. They show and log nothing: a refusal rejects with an `ApiError`, a
 * lost connection with its own error.
 */
export const request = {
  get: async <Answer = any>(reading: Reading) =>
    ((await readContent(await send('GET', reading))) ?? {}) as Answer,
  post: change('POST'),
  put: change('PUT'),
  patch: change('PATCH'),
  delete: change('DELETE'),
}

/** A GET for a record or a list. An answer without one is a failure too. */
export const getJson = async <Answer>(reading: Reading) =>
  the((await readContent(await send('GET', reading))) as Answer)

/** For changes that are answered with their record, and for questions that are too long for an address. */
export const postForJson = changeForJson('POST')
export const patchForJson = changeForJson('PATCH')
