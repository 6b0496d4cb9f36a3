import {stringify} from 'qs'

import {reasonIn, the} from '@/api/answers'
import {ApiError, getAPIURL} from '@/api/fetchAndValidate'
import {fetchAsUser} from '@/api/fetchAsUser'
import {parseAnswer} from '@/api/parseAnswer'
import root from '@/store'

type Headers = Record<string, string>
export type RequestSettings = Omit<RequestInit, 'headers' | 'body'> & {headers?: Headers}

/** A refusal of the server, with its status and all that it answered. */
export class RequestError extends ApiError {
  name = 'RequestError'

  constructor(
    status: number,
    readonly body: unknown,
  ) {
    const reason = reasonIn(body)
    super(reason ?? `The server answered with status ${status}.`, status, reason)
  }
}

function tryParse(text: string): unknown {
  try {
    return parseAnswer(text)
  } catch {
    return undefined
  }
}

/** null is sent as an empty value, a missing value not at all, a list as one pair per element. */
const toQuery = (params?: object) => stringify(params, {arrayFormat: 'repeat', addQueryPrefix: true})

/** A path may hold a query written by hand: its own signs stay, all else is encoded. */
const addressOf = (path: string, queryParams?: object) => encodeURI(getAPIURL() + path) + toQuery(queryParams)

async function send(address: string, {headers, ...settings}: RequestSettings = {}, body?: unknown) {
  const {apiJWT, apiToken} = root.store.getState().auth
  const token = apiJWT || apiToken
  const hasBody = typeof body === 'object' && body !== null
  const response = await fetchAsUser(
    address,
    {
      ...settings,
      headers: {
        ...headers,
        ...(hasBody && {'Content-Type': 'application/json'}),
        Authorization: `Bearer ${token}`,
      },
      ...(hasBody && {body: JSON.stringify(body)}),
    },
    token,
  )
  const text = await response.text()
  if (!response.ok) throw new RequestError(response.status, tryParse(text) ?? text)
  return text
}

type Reading = {url: string; queryParams?: object; opts?: RequestSettings}
type Change = {url: string; body?: unknown; opts?: RequestSettings}

/** Many a success says nothing. */
const toAnswer = (text: string) => (tryParse(text) ?? {}) as any

const change =
  (method: string) =>
  async <Answer = any>({url, body, opts}: Change): Promise<Answer> =>
    toAnswer(await send(addressOf(url), {method, ...opts}, body))

/**
 * Requests to the REST API as the signed-in user. A success without a readable body yields an empty record.
 * They show and log nothing: a refusal rejects with a `RequestError`, a lost connection with its own error.
 */
export const request = {
  get: async <Answer = any>({url, queryParams, opts}: Reading): Promise<Answer> =>
    toAnswer(await send(addressOf(url, queryParams), {method: 'GET', ...opts})),
  post: change('POST'),
  put: change('PUT'),
  patch: change('PATCH'),
  delete: change('DELETE'),
}

/** For answers that must say something: here a success without a readable body is a failure too. */
export const getJson = async <Answer>({url, queryParams, opts}: Reading): Promise<Answer> =>
  the(parseAnswer(await send(addressOf(url, queryParams), {method: 'GET', ...opts})))

const changeForJson =
  (method: string) =>
  async <Answer>({url, body, opts}: Change): Promise<Answer> =>
    the(parseAnswer(await send(addressOf(url), {method, ...opts}, body)))

/** The same for questions that are too long for an address, and for changes that must come back with their record. */
export const postForJson = changeForJson('POST')
export const patchForJson = changeForJson('PATCH')
