import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import root, {resetAppState} from '@/store'
import {authSetUserId} from '@/store/auth'

import {Kernel, type ApiResponse, type HttpRequest} from '../request/Kernel'

export const NO_ANSWER = 0

type Answer = [status: number, content?: unknown]

/**
 * The answers by method and path, as in {'patch /assets/7': [204]}. A function makes its answer from the body of the
 * request. Requests that are not named get an empty answer with status 200.
 */
export type Answers = Record<string, Answer | ((body: unknown) => Answer | Promise<Answer>)>

/** Prepares a test of thunks: an empty store, a signed-in user, and a server that gives these answers. */
export function startFakeServer(answers: Answers) {
  const requests: string[] = []
  const bodies: unknown[] = []
  Kernel.setOverrideUrlRoot('')
  Kernel.setClient({
    async request({method, url, body}: HttpRequest): Promise<ApiResponse> {
      const name = `${method} ${url.split('?')[0]}`
      requests.push(name)
      bodies.push(body)
      const answer = answers[name] ?? [200]
      const [status, content] = typeof answer === 'function' ? await answer(body) : answer
      if (status === NO_ANSWER) throw new Error('offline')
      return {status, ok: status < 300, content: structuredClone(content), headers: {}}
    },
  })
  Object.assign(KernelAuthentication, {getUserId: () => 5, getCompanyId: () => 9, getToken: () => 'token'})
  root.store.dispatch(resetAppState())
  root.store.dispatch(authSetUserId(5))
  return {requests, bodies, answers}
}

export const {dispatch, getState} = root.store

export function shownToast() {
  const {isVisible, message} = getState().toast
  return isVisible ? `${message.type}: ${message.text}` : undefined
}

/** Waits until the requests in the background have ended. */
export const settle = () => new Promise(resolve => setTimeout(resolve, 0))
