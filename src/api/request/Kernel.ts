import {stringify} from 'qs'

import {BuildConfig} from '@/config/BuildConfig'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {getContext, getSettings} from '@/kernel/KernelSettings'

import {httpClient, type ApiResponse, type HttpClient, type HttpRequest} from './httpClient'

export type {ApiResponse}

export type RequestOptions = HttpRequest & {
  /** Counts only while no root was set for all requests. */
  urlRoot?: string
  /** Sent in place of the signed-in user's token. */
  overrideToken?: string
}

export const AMBREL_APPLICATION_ID = 3

let client: HttpClient = httpClient
let applicationId = 0
let overrideUrlRoot = ''

/** The REST client: gives each request its token, the application id and the root of its address. */
export const Kernel = {
  /** Resolves for every HTTP status, rejects only without an answer. `url` begins below the root. */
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

/** Runs once at start-up, before the first request. */
export function initKernel() {
  Kernel.setApplicationId(AMBREL_APPLICATION_ID)
  Kernel.setOverrideUrlRoot(BuildConfig.apiUrl)
}

/** "?" and the encoded pairs, a list as one pair per element; an empty text when there is nothing to ask. */
export const qs = (params?: object | null) =>
  stringify(params, {arrayFormat: 'repeat', strictNullHandling: true, addQueryPrefix: true})

/** The allowed fields of a request body, in the order of `keys`. null is a value, an absent field is not. */
export function newPayload(source: object = {}, keys: readonly string[] = []) {
  const fields = source as Record<string, unknown>
  return Object.fromEntries(keys.filter(key => fields[key] !== undefined).map(key => [key, fields[key]]))
}

export default Kernel
