import {makeToken} from '@/identity/testing/device'
import {setTokenSource} from '@/kernel/freshToken'

/** The API address of the build. Tests must mock it like this. */
export const API_URL = 'https://api.test'

export const tokenOf = (userId: number, id = 1) =>
  makeToken({
    id,
    [`${API_URL}/cv_user_id`]: userId,
    [`${API_URL}/cv_company_id`]: 3,
    [`${API_URL}/cv_security_level_id`]: 1,
  })

/** Signs a user in. Without an id, nobody is signed in. */
export const signIn = (userId?: number) => setTokenSource(userId ? async () => tokenOf(userId) : undefined)

type Request = {name: string; body: any; token?: string}
type Answer = {status?: number; body?: unknown}

/** Answers requests by method and path, as in "GET /jobs". All other requests get an empty list. */
export function startFakeServer(
  answers: Record<string, (request: Request) => Answer | Promise<Answer>> = {},
) {
  const requests: Request[] = []
  globalThis.fetch = (async (url: string, {method, body, headers}: RequestInit) => {
    const path = url.replace(API_URL, '')
    const token = new Headers(headers).get('authorization')?.replace('Bearer ', '')
    const request = {name: `${method} ${path}`, body: body && JSON.parse(String(body)), token}
    requests.push(request)
    const answer = await answers[`${method} ${path.split('?')[0]}`]?.(request)
    const {status = 200, body: content = []} = answer ?? {}
    return new Response(JSON.stringify(content), {status, statusText: `Status ${status}`})
  }) as typeof fetch
  return requests
}
