import {KernelAuthentication} from '@/kernel/KernelAuthentication'

import {readContent} from './answers'
import {fetchAsUser} from './fetchAsUser'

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

/** The answer to a request, whatever its HTTP status. If no answer comes, the request rejects. */
export type ApiResponse<Content = unknown> = {
  status: number
  /** Whether the status is one of success, from 200 to 299. */
  ok: boolean
  content: Content
  headers: Record<string, string>
}

export type HttpClient = {request(options: HttpRequest): Promise<ApiResponse>}

export const httpClient: HttpClient = {
  async request({method, url, headers = {}, body, stringifyBody = true, defaultContent = true}) {
    const hasBody = method !== 'get' && body !== undefined
    const isJson = hasBody && stringifyBody
    const response = await fetchAsUser(
      url,
      {
        method: method.toUpperCase(),
        headers: isJson && defaultContent ? {'Content-Type': 'application/json', ...headers} : headers,
        ...(hasBody && {body: isJson ? JSON.stringify(body) : (body as BodyInit)}),
      },
      KernelAuthentication.getToken() || KernelAuthentication.getJWT(),
    )
    const {ok, status} = response
    return {
      status,
      ok,
      content: await readContent(response),
      headers: Object.fromEntries(response.headers.entries()),
    }
  },
}
