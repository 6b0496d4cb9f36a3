import {BuildConfig} from '@/config/BuildConfig'
import root from '@/store'
import {authSetToken} from '@/store/auth'

import {ApiError} from '../request/ApiError'
import {getJson, postForJson, request} from './request'

const answer = (status: number, body = '') => ({
  ok: status < 300,
  status,
  text: async () => body,
})
const fetchMock = jest.fn()

beforeEach(() => {
  global.fetch = fetchMock.mockReset().mockResolvedValue(answer(200, '{"id":1}'))
  Object.assign(BuildConfig, {apiUrl: 'https://api.test'})
  root.store.dispatch(authSetToken('token-1'))
})

it.each([
  [
    'special characters in names and values',
    {url: '/a', queryParams: {'a&b': 'Loader #5 = A&B 100%?'}},
    '/a?a%26b=Loader%20%235%20%3D%20A%26B%20100%25%3F',
  ],
  ['letters like "ü"', {url: '/a', queryParams: {value: 'Grúa ü'}}, '/a?value=Gr%C3%BAa%20%C3%BC'],
  [
    'a list, null, false and undefined',
    {url: '/a', queryParams: {id: [1, 2], none: null, gone: undefined, all: false}},
    '/a?id=1&id=2&none=&all=false',
  ],
  ['no parameters', {url: '/a', queryParams: {}}, '/a'],
  ['a query inside the path', {url: '/a?name=big loader&id=1,2'}, '/a?name=big%20loader&id=1,2'],
])('builds the right URL for %s', async (_, reading, address) => {
  await request.get(reading)
  expect(fetchMock.mock.calls[0][0]).toBe(`https://api.test${address}`)
})

it('sends a change with the token of the signed-in user', async () => {
  await request.patch({
    url: '/assets/7',
    body: {hours: 5},
    opts: {headers: {Authorization: 'Bearer other', 'X-Fields': '{id}'}},
  })
  expect(fetchMock.mock.calls[0][1]).toMatchObject({
    method: 'PATCH',
    body: '{"hours":5}',
    headers: {
      Authorization: 'Bearer token-1',
      'Content-Type': 'application/json',
      'X-Fields': '{id}',
    },
  })
})

it('accepts an empty answer to a deletion, but not an HTML page or null instead of data', async () => {
  fetchMock.mockResolvedValue(answer(204))
  expect(await request.delete({url: '/a'})).toEqual({})
  fetchMock.mockResolvedValue(answer(200, '<html>Welcome to our guest network</html>'))
  await expect(getJson({url: '/a'})).rejects.toThrow()
  await expect(postForJson({url: '/a', body: {ids: [1]}})).rejects.toThrow()
  await expect(request.patch({url: '/a', body: {hours: 5}})).rejects.toThrow()
  fetchMock.mockResolvedValue(answer(200, 'null'))
  await expect(getJson({url: '/a'})).rejects.toThrow()
})

it('throws the status and the message of the server after a refusal', async () => {
  fetchMock.mockResolvedValue(answer(409, '{"message":"The name is taken.","code":7}'))
  const refusal = await request.post({url: '/a'}).catch(error => error)
  expect(refusal).toBeInstanceOf(ApiError)
  expect(refusal).toMatchObject({status: 409, message: 'The name is taken.'})
})
