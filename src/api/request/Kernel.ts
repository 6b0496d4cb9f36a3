import {stringify} from 'qs'

import {BuildConfig} from '@/config/BuildConfig'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {getContext, getSettings} from '@/kernel/KernelSettings'

import {send, type ApiResponse} from './send'

export type {ApiResponse}

export type HttpRequest = {
  method: 'get' | 'post' | 'patch' | 'put' | 'delete'
  url: string
  headers?: Record<string, string>
  body?: unknown
  /** false: the body is sent as it is, not as JSON. Form data with files needs this. */
  stringifyBody?: boolean
  /** false: no content type is added. */
  defaultContent?: boolean
}

type HttpClient = {request(options: HttpRequest): Promise<ApiResponse>}

const httpClient: HttpClient = {
  request({method, url, headers = {}, body, stringifyBody = true, defaultContent = true}) {
    const hasBody = method !== 'get' && body !== undefined
    const isJson = hasBody && stringifyBody
    return send(
      url,
      {
        method: method.toUpperCase(),
        headers: isJson && defaultContent ? {'Content-Type': 'application/json', ...headers} : headers,
        ...(hasBody && {body: isJson ? JSON.stringify(body) : (body as BodyInit)}),
      },
      KernelAuthentication.getToken() || KernelAuthentication.getJWT(),
    )
  },
}

export type RequestOptions = HttpRequest & {
  /** Used only if `setOverrideUrlRoot` has set no root for all requests. */
  urlRoot?: string
  /** Sent in place of the signed-in user's token. */
  overrideToken?: string
}

export const AMBREL_APPLICATION_ID = 3

let client: HttpClient = httpClient
let applicationId = 0
let overrideUrlRoot = ''

/** The REST client. It adds the token, the application id and the root of the address to each request. */
export const Kernel = {
  /** Sends a request. Resolves for every HTTP status, rejects if no answer came. `url` is the part after the root. */
  send({urlRoot, overrideToken, ...options}: RequestOptions): Promise<ApiResponse> {
    const headers = {...options.headers}
    headers.Authorization ||= `Bearer ${overrideToken || KernelAuthentication.getToken() || KernelAuthentication.getJWT() || ''}`
    if (applicationId) headers['application-id'] = String(applicationId)
    const root = overrideUrlRoot || (urlRoot ?? getSettings(getContext()).urls.api)
    return client.request({...options, headers, url: root + options.url})
  },
  setApplicationId(id = 0) {
    applicationId = id
  },
  setClient(next: HttpClient = httpClient) {
    client = next
  },
  setOverrideUrlRoot(root = '') {
    overrideUrlRoot = root
  },
}

/** Sets up the REST client. Runs once at start-up, before the first request. */
export function initKernel() {
  Kernel.setApplicationId(AMBREL_APPLICATION_ID)
  Kernel.setOverrideUrlRoot(BuildConfig.apiUrl)
}

/** Makes the query of an address, with its "?". A list becomes one pair per element. Without parameters, returns "". */
export const qs = (params?: object | null) =>
  stringify(params, {arrayFormat: 'repeat', strictNullHandling: true, addQueryPrefix: true})

/** Picks the allowed fields of a request body, in the order of `keys`. null is sent, a missing field is not. */
export function newPayload(source: object = {}, keys: readonly string[] = []) {
  const fields = source as Record<string, unknown>
  return Object.fromEntries(keys.filter(key => fields[key] !== undefined).map(key => [key, fields[key]]))
}

export default Kernel
