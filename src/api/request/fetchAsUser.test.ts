import {SessionRefusedError} from '@/identity/errors'
import {ADA, BEN, credentialsOf} from '@/identity/testing/device'
import {setTokenSource} from '@/kernel/freshToken'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {IdleTimeoutError} from '@/platform/withIdleTimeout'

import {fetchAsUser} from './fetchAsUser'
import {UserChangedError} from './sameUser'

jest.mock('@/config/BuildConfig', () => ({BuildConfig: {apiUrl: 'https://api.test'}}))

const fetch = jest.fn<Promise<Partial<Response>>, [url: string, request: RequestInit]>()
const tokenOf = (person: typeof ADA) => credentialsOf(person).accessToken
const token = tokenOf(ADA)

const send = (init: RequestInit & {isInBackground?: boolean} = {}) =>
  fetchAsUser('/', {...init, headers: {authorization: `Bearer ${token}`}}, token)

beforeEach(() => {
  fetch.mockReset().mockImplementation(async () => new Response('{}'))
  globalThis.fetch = fetch as never
  Object.assign(KernelAuthentication, {isUserAuthenticated: () => true, getUserId: () => ADA.userId})
  setTokenSource(async () => token)
})
afterEach(() => jest.useRealTimers())

const never = () => new Promise<never>(() => {})
const half = async () => ({ok: true, status: 200, text: never})

it.each([
  ['after a minute without an answer', {}, never, 60_000],
  ['after a minute if the answer to a change stops halfway', {method: 'POST'}, half, 60_000],
  ['after a minute if the answer to an upload request stops halfway', {isInBackground: true}, half, 60_000],
  ['after three minutes if a loaded list stops halfway', {}, half, 180_000],
])('aborts a request %s', async (_, init, answer, limitMs) => {
  jest.useFakeTimers()
  fetch.mockImplementation(answer)
  const outcome = jest.fn()
  send(init).catch(outcome)
  await jest.advanceTimersByTimeAsync(limitMs - 1)
  const {signal} = fetch.mock.calls[0][1]
  expect(outcome).not.toHaveBeenCalled()
  expect(signal?.aborted).toBe(false)
  await jest.advanceTimersByTimeAsync(1)
  expect(outcome).toHaveBeenCalledWith(new Error('The server did not answer in time.'))
  expect(signal?.aborted).toBe(true)
})

it('fails as after a minute without an answer if the phone itself gives up a silent connection', async () => {
  fetch.mockRejectedValue(new Error('fetch failed: Caused by: java.net.SocketTimeoutException: timeout'))
  await expect(send()).rejects.toThrow(IdleTimeoutError)
})

it('aborts a request when its caller cancels it', async () => {
  fetch.mockImplementation(half)
  const search = new AbortController()
  const answer = send({signal: search.signal})
  setTimeout(() => search.abort())
  await expect(answer).rejects.toBeDefined()
  expect(fetch.mock.calls[0][1].signal?.aborted).toBe(true)
})

it.each([
  [200, '\n <!DOCTYPE html><title>Guest network</title>', false],
  [200, '<HTML lang="en">', false],
  [200, '<p>done</p>', true],
  [502, '<html>Bad gateway</html>', true],
])('accepts an answer, but not the page of a guest network (%i %s): %s', async (status, body, isAnswer) => {
  fetch.mockResolvedValue(new Response(body, {status}))
  const text = send().then(answer => answer.text())
  if (isAnswer) await expect(text).resolves.toBe(body)
  else await expect(text).rejects.toThrow('This network')
})

it('asks the user to sign in again after a 401 if the token can no longer be renewed', async () => {
  fetch.mockImplementation(async () => new Response('{"message":"jwt expired"}', {status: 401}))
  setTokenSource(() => Promise.reject(SessionRefusedError.fromUnknown('invalid_grant')))
  const response = await send()
  expect(response.status).toBe(401)
  expect(await response.json()).toEqual({
    message: 'Your sign-in has ended. Please log out and sign in again.',
  })
})

it('does not deliver an answer after another user has signed in', async () => {
  const heard = jest.fn()
  fetch.mockImplementation(async () => {
    Object.assign(KernelAuthentication, {getUserId: () => BEN.userId})
    return new Response('{}')
  })
  send().then(heard, heard)
  await new Promise(resolve => setTimeout(resolve))
  expect(fetch).toHaveBeenCalled()
  expect(heard).not.toHaveBeenCalled()
})

it.each([
  ['before it is sent', tokenOf(BEN)],
  ['before the answer comes', token],
])('finishes a background request as its own user if another user signs in %s', async (_, freshToken) => {
  setTokenSource(async () => freshToken)
  fetch.mockImplementation(async () => {
    Object.assign(KernelAuthentication, {getUserId: () => BEN.userId})
    return new Response('{}')
  })
  expect((await send({isInBackground: true})).status).toBe(200)
  expect(new Headers(fetch.mock.calls[0][1].headers).get('authorization')).toBe(`Bearer ${token}`)
})

it('reports a busy identity provider, not a 401, if the token cannot be renewed', async () => {
  fetch.mockImplementation(async () => new Response('{"message":"jwt expired"}', {status: 401}))
  const busy = new Error('The identity provider answered 503')
  setTokenSource(() => Promise.reject(busy))
  await expect(send()).rejects.toBe(busy)
})

it.each([
  ['with "Bearer"', 'Bearer '],
  ['without "Bearer", as for uploads', ''],
])('retries a 401 with a new token (%s)', async (_, scheme) => {
  const next = tokenOf(ADA)
  const source = jest.fn(async (refusedToken?: string) => (refusedToken === token ? next : token))
  setTokenSource(source)
  fetch.mockResolvedValueOnce(new Response('', {status: 401}))
  expect((await fetchAsUser('/', {headers: {authorization: scheme + token}}, token)).status).toBe(200)
  const sent = fetch.mock.calls.map(([, {headers}]) => new Headers(headers).get('authorization'))
  expect(sent).toEqual([scheme + token, scheme + next])
})

it.each([
  ['before it was sent', [BEN], 0],
  ['before the retry', [ADA, BEN], 1],
])('does not send a request as another user who signed in %s', async (_, signedIn, requests) => {
  setTokenSource(async () => tokenOf(signedIn.shift()!))
  fetch.mockImplementation(async () => new Response('', {status: 401}))
  await expect(send({method: 'POST'})).rejects.toThrow(UserChangedError)
  expect(fetch).toHaveBeenCalledTimes(requests)
})
