/** @jest-environment node */
import {createHash} from 'node:crypto'
import {once} from 'node:events'
import {type IncomingMessage, request} from 'node:http'
import {json} from 'node:stream/consumers'
import {setTimeout as wait} from 'node:timers/promises'
import {URL, URLSearchParams} from 'node:url'
import {isDeepStrictEqual} from 'node:util'

import {applyFieldMask, parseFieldMask} from './fieldMask'
import {type LocalPlatform, startLocalPlatform} from './server'

let platform: LocalPlatform
beforeAll(async () => {
  platform = await startLocalPlatform({port: 0})
})
beforeEach(() => platform.reset())
afterAll(() => platform.close())

/** Sends a request with Node's `http`. In Jest, `fetch` is not the real one. */
const ask = (
  path: string,
  headers: Record<string, string> = {},
  body?: object,
  method = body ? 'POST' : 'GET',
) =>
  new Promise<IncomingMessage & {statusCode: number}>((resolve, reject) => {
    request(platform.url + path, {method, headers}, answer =>
      resolve(Object.assign(answer, {statusCode: answer.statusCode ?? 0})),
    )
      .on('error', reject)
      .end(body && JSON.stringify(body))
  })

const verifier = 'a-verifier-that-only-the-app-knows'
const redirectUri = 'http://127.0.0.1/app'

async function authorize(parameters: Record<string, string>) {
  const query = new URLSearchParams({
    client_id: 'ambrel-local',
    redirect_uri: redirectUri,
    state: 'abc',
    code_challenge: createHash('sha256').update(verifier).digest('base64url'),
    code_challenge_method: 'S256',
    ...parameters,
  })
  const {headers} = await ask(`/identity/authorize?${query}`)
  return Object.fromEntries(new URL(headers.location!).searchParams)
}

async function askForTokens(body: object) {
  const request = {client_id: 'ambrel-local', redirect_uri: redirectUri, ...body}
  const answer = await ask('/identity/oauth/token', {'content-type': 'application/json'}, request)
  const content = (await json(answer)) as {access_token: string; refresh_token: string; error?: string}
  return {...content, status: answer.statusCode}
}

async function signIn(person = '101') {
  const {code} = await authorize({person, prompt: 'login'})
  return askForTokens({grant_type: 'authorization_code', code, code_verifier: verifier})
}

const get = async (path: string, headers?: Record<string, string>) =>
  ask(path, {authorization: `Bearer ${(await signIn()).access_token}`, ...headers})

describe('sign-in', () => {
  it('refuses a sign-in code with a wrong verifier, and any later use of that code', async () => {
    const {code, state} = await authorize({person: '101'})
    expect(state).toBe('abc')
    const wrong = await askForTokens({grant_type: 'authorization_code', code, code_verifier: 'guessed'})
    expect(wrong).toMatchObject({status: 403, error: 'invalid_grant'})
    const late = await askForTokens({grant_type: 'authorization_code', code, code_verifier: verifier})
    expect(late.status).toBe(403)
  })

  it('refuses a used refresh token if "refuseUsedRefreshTokens" is on', async () => {
    const {refresh_token} = await signIn()
    const refresh = () => askForTokens({grant_type: 'refresh_token', refresh_token})
    expect((await refresh()).status).toBe(200)
    expect((await refresh()).status).toBe(200)
    platform.set({refuseUsedRefreshTokens: true})
    expect((await refresh()).status).toBe(403)
  })

  it('refuses an expired access token', async () => {
    expect((await get('/user')).statusCode).toBe(200)
    platform.set({tokenLifetimeSeconds: -1})
    expect((await get('/user')).statusCode).toBe(401)
  })
})

it.each([
  ['{a,b{c,},}', {a: 1, b: {c: 2}}],
  ['{  a  b {  d}}', {a: 1, b: {d: 3}}],
  ['{b{c}a}', {b: {c: 2}, a: 1}],
  ['{list{x},missing}', {list: [{x: 1}, {x: 2}]}],
  ['{b}', {b: {c: 2, d: 3}}],
])('returns only the fields in the mask %s', (mask, expected) => {
  const record = {a: 1, b: {c: 2, d: 3}, list: [{x: 1, y: 1}, {x: 2}], rest: null}
  expect(applyFieldMask(record, parseFieldMask(mask))).toEqual(expected)
})

it('fails once for each requested failure, in order, and only on the given paths', async () => {
  platform.fail('GET /companies/:id/branches', {status: 500, body: {message: 'Out of order'}})
  platform.fail('GET /companies/*', {drop: 'request'})
  const statuses = []
  for (const path of [
    '/user',
    '/companies/1854/branches',
    '/companies/1854/branches',
    '/companies/1854/branches',
  ])
    statuses.push(
      await get(path).then(
        ({statusCode}) => statusCode,
        () => 'no answer',
      ),
    )
  expect(statuses).toEqual([200, 500, 'no answer', 200])
})

it.each([
  ['GET', '/user'],
  ['PUT', '/uploads/photo.png'],
  ['PATCH', '/users/101'],
])('cuts off an answer on request, even an empty one (%s %s)', async (method, path) => {
  platform.fail(`${method} ${path}`, {drop: 'answer'})
  const {access_token} = await signIn()
  const answer = await ask(path, {authorization: `Bearer ${access_token}`}, undefined, method)
  answer.resume()
  await expect(once(answer, 'end')).rejects.toThrow('aborted')
})

it('goes silent in the middle of an answer on request', async () => {
  platform.fail('GET /user', {stall: true})
  const answer = await get('/user')
  const [start] = await once(answer, 'data')
  expect(String(start)).toMatch(/^\{"/)
  expect(() => JSON.parse(start)).toThrow()
  expect(await Promise.race([once(answer, 'end'), wait(200, 'silence')])).toBe('silence')
  answer.destroy()
})

it('changes only the task of the right kind if four tasks have the same id', async () => {
  const tasks = [...platform.data.workOrders.values()]
    .flatMap(({work_order_task_list_items}) => work_order_task_list_items.flatMap(({items}) => items))
    .filter(({id}) => id === 900_010)
  expect(tasks.map(({task_type_id}) => task_type_id).sort()).toEqual([1, 2, 3, 4])

  const before = structuredClone(tasks)
  const headers = {
    authorization: `Bearer ${(await signIn()).access_token}`,
    'content-type': 'application/json',
  }
  const change = async (kind: string, body: object) =>
    (await ask(`/work-order-${kind}-items/900010`, headers, body, 'PATCH')).statusCode
  expect(await change('text', {text: 'Sealed'})).toBe(200)
  expect(await change('state', {text: 'Sealed'})).toBe(400)
  expect(tasks.filter((task, index) => !isDeepStrictEqual(task, before[index]))).toEqual([
    expect.objectContaining({task_type_id: 3, text: 'Sealed'}),
  ])
})

describe('topics', () => {
  /** Reads this number of messages and then cuts the connection. */
  async function listen(count: number, options: object, lastEventId?: string) {
    const path = `/topics/activity-feed?options=${encodeURIComponent(JSON.stringify(options))}`
    const stream = await get(path, lastEventId ? {'last-event-id': lastEventId} : undefined)
    const seen: string[] = []
    let text = ''
    for await (const chunk of stream) {
      text += chunk
      for (let end = text.indexOf('\n\n'); end >= 0; end = text.indexOf('\n\n')) {
        const [, id, data] = text.slice(0, end).match(/^id: (.*)(?:\ndata: (.*))?$/)!
        text = text.slice(end + 2)
        const message = data && JSON.parse(data)
        if (message) seen.push(message.historic_event ? `old ${message.text}` : message.text)
        if (seen.length === count) return {seen, lastId: id}
      }
    }
    throw new Error('The stream ended early')
  }
  const publish = (text: string, target_id = '7') =>
    platform.topics.publish('activity-feed', {text, target_id})
  const followed = {activity_feed_entities: {WORK_ORDER: [7]}}

  it('sends each message once, even after a lost connection', async () => {
    publish('a')
    publish('of another work order', '8')
    publish('b')
    const first = await listen(1, {...followed, include_history: 'true'})
    publish('c')
    const second = await listen(2, {...followed, include_history: 'true'}, first.lastId)
    expect([first.seen, second.seen]).toEqual([['old a'], ['old b', 'c']])
  })

  it('sends missed messages after a reconnect, even if none was received before', async () => {
    publish('before')
    const {lastId} = await listen(0, followed)
    publish('missed')
    expect((await listen(1, followed, lastId)).seen).toEqual(['missed'])
  })
})
