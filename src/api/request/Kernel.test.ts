import {setTokenSource} from '@/kernel/freshToken'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'

import {fetchAndValidate} from './fetchAndValidate'
import {Kernel, newPayload, qs} from './Kernel'

const fetch = jest.fn<Promise<Response>, [url: string, request: RequestInit]>()
const answer = (status: number, body = '', headers = {}) => new Response(body || null, {status, headers})
const sentTokens = () =>
  fetch.mock.calls.map(([, {headers}]) => new Headers(headers).get('authorization')?.replace('Bearer ', ''))

function signIn(token: string, renewed: string[] = []) {
  Object.assign(KernelAuthentication, {getToken: () => token, getJWT: () => token})
  setTokenSource(token ? async () => renewed.shift() ?? token : undefined)
}

beforeEach(() => {
  fetch.mockReset().mockResolvedValue(answer(200))
  globalThis.fetch = fetch as never
  Kernel.setOverrideUrlRoot('http://api')
  signIn('')
})

it('sends JSON with the application id, and does not change the options of the caller', async () => {
  Kernel.setApplicationId(3)
  const options = {method: 'patch', url: '/assets/7', headers: {'X-Fields': '{a}'}, body: {hours: 5}} as const
  fetch.mockResolvedValue(answer(200, '{"asset_id":7}', {request_id: 'r1'}))

  const response = await Kernel.send(options)
  expect(response).toMatchObject({status: 200, content: {asset_id: 7}, headers: {request_id: 'r1'}})
  expect(fetch).toHaveBeenCalledWith('http://api/assets/7', {
    method: 'PATCH',
    body: '{"hours":5}',
    headers: {
      'Content-Type': 'application/json',
      'X-Fields': '{a}',
      Authorization: 'Bearer ',
      'application-id': '3',
      'cache-control': 'no-store',
    },
    signal: expect.anything(),
  })
  expect(options.headers).toEqual({'X-Fields': '{a}'})
})

it.each([
  ['an empty 204 answer', 204, '', undefined],
  ['an HTML error page', 502, '<html>Bad gateway</html>', '<html>Bad gateway</html>'],
])('sends a GET without a body, and reads %s', async (_, status, body, content) => {
  fetch.mockResolvedValue(answer(status, body))
  await expect(Kernel.send({method: 'get', url: '/', body: {active: true}})).resolves.toMatchObject({
    status,
    content,
  })
  expect(fetch.mock.calls[0][1]).not.toHaveProperty('body') // `fetch` refuses a GET with a body
})

const request = {method: 'get', url: '/'} as const
const auth = {apiJWT: 'old', apiToken: 'old'}

it.each([
  ['sends the token of the user', [], [200], () => Kernel.send(request), ['old']],
  ['renews a token before it expires', ['new'], [200], () => Kernel.send(request), ['new']],
  ['retries a 401 with a new token', ['old', 'new'], [401, 200], () => Kernel.send(request), ['old', 'new']],
  ['does not retry a 401 without a newer token', [], [401], () => Kernel.send(request), ['old']],
  [
    'does not retry again after a second 401',
    ['new', 'newer'],
    [401, 401, 200],
    () => Kernel.send(request),
    ['new', 'newer'],
  ],
  [
    'never replaces a token that the caller has chosen',
    ['new'],
    [401],
    () => Kernel.send({...request, overrideToken: 'own'}),
    ['own'],
  ],
  [
    'fetchAndValidate replaces an outdated token',
    ['new'],
    [200],
    () => fetchAndValidate('/', {apiJWT: 'older', apiToken: ''}),
    ['new'],
  ],
  [
    'fetchAndValidate retries a 401 with a new token',
    ['old', 'new'],
    [401, 200],
    () => fetchAndValidate('/', auth),
    ['old', 'new'],
  ],
  [
    'fetchAndValidate never replaces a token in the headers of the caller',
    ['new'],
    [200],
    () => fetchAndValidate('/', auth, {headers: {authorization: 'Bearer own'}}),
    ['own'],
  ],
])('%s', async (_, renewed, statuses, send, tokens) => {
  signIn('old', renewed)
  statuses.forEach(status => fetch.mockResolvedValueOnce(answer(status)))
  await send()
  expect(sentTokens()).toEqual(tokens)
})

it('does not ask for a token while nobody is signed in', async () => {
  const source = jest.fn()
  setTokenSource(source)
  await Kernel.send(request)
  expect(source).not.toHaveBeenCalled()
})

it.each([
  [undefined, ''],
  [{active: undefined, ids: []}, ''],
  [
    {rental_status_id: [7, 8], search: null, text: 'a b', exact: true},
    '?rental_status_id=7&rental_status_id=8&search&text=a%20b&exact=true',
  ],
  [{at: {day: 1}}, '?at%5Bday%5D=1'],
])('writes the query parameters %j as "%s"', (params, text) => {
  expect(qs(params)).toBe(text)
})

it('copies only allowed fields into a request body', () => {
  const source = {secret: 1, description: null, due_date: undefined, branch_id: 4}
  expect(newPayload(source, ['branch_id', 'description', 'due_date'])).toEqual({
    branch_id: 4,
    description: null,
  })
})
