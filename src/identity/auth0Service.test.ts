import {createAuth0Service} from './auth0Service'
import {
  ADA,
  BEN,
  cancelled,
  credentialsOf,
  later,
  provider,
  secureStore,
  storeSession,
} from './testing/device'

jest.mock('@/platform/secureStore', () => jest.requireActual('./testing/device'))
jest.mock('@/platform/identityProvider', () => ({
  createIdentityProviderClient: () => jest.requireActual('./testing/device').provider,
}))

const stored = () => Object.fromEntries(secureStore.contents)
const create = () => createAuth0Service('provider.test', 'client', 'audience', 'login')

beforeEach(() => {
  secureStore.contents.clear()
  provider.authorize.mockReset()
  provider.refresh.mockReset()
})

it('renews an expired token once for all who ask, and keeps the refresh token that was not replaced', async () => {
  const old = credentialsOf(ADA, {lifetimeMs: -1000})
  const {refreshToken, ...renewed} = credentialsOf(ADA)
  storeSession(old)
  provider.refresh.mockResolvedValue(renewed)
  const service = create()

  const tokens = await Promise.all([service.getAccessToken(), service.getIdToken(), service.getAccessToken()])

  expect(tokens).toEqual([renewed.accessToken, renewed.idToken, renewed.accessToken])
  expect(provider.refresh).toHaveBeenCalledTimes(1)
  expect(await service.getAccessToken()).toBe(renewed.accessToken)
  expect(stored()).toEqual({...renewed, refreshToken: old.refreshToken})
})

it.each([
  ['nobody', undefined],
  ['somebody else', BEN],
])('drops a renewal that arrives when %s is signed in', async (_, next) => {
  storeSession(credentialsOf(ADA, {lifetimeMs: -1000}))
  const answer = later<ReturnType<typeof credentialsOf>>()
  provider.refresh.mockReturnValueOnce(answer.promise)
  const service = create()
  const token = service.getAccessToken()
  // Not before the renewal is really on its way.
  while (provider.refresh.mock.calls.length === 0) await Promise.resolve()

  await service.endSession()
  const others = credentialsOf(next ?? BEN)
  if (next) {
    provider.authorize.mockResolvedValue(others)
    await (await service.authorize()).startSession()
  }
  answer.resolve(credentialsOf(ADA))

  await expect(token).rejects.toThrow('The session is over')
  const {accessToken, idToken, refreshToken} = others
  expect(stored()).toEqual(next ? {accessToken, idToken, refreshToken} : {})
})

it('gives up on a renewal without an answer, and asks again', async () => {
  jest.useFakeTimers()
  storeSession(credentialsOf(ADA, {lifetimeMs: -1000}))
  const renewed = credentialsOf(ADA)
  provider.refresh.mockReturnValueOnce(new Promise(() => {})).mockResolvedValueOnce(renewed)
  const service = create()

  const hanging = expect(service.getAccessToken()).rejects.toThrow('did not answer')
  await jest.advanceTimersByTimeAsync(30_000)
  await hanging

  expect(await service.getAccessToken()).toBe(renewed.accessToken)
  jest.useRealTimers()
})

it('lets a mimicry link choose one value only, and keep nothing until its session starts', async () => {
  const own = credentialsOf(ADA)
  storeSession(own)
  const service = create()

  provider.authorize.mockRejectedValueOnce(cancelled)
  await expect(service.authorize('payload')).rejects.toBe(cancelled)
  expect(stored()).toEqual(own)

  const mimicry = credentialsOf(BEN)
  provider.authorize.mockResolvedValueOnce(mimicry)
  const {startSession} = await service.authorize('a&audience=evil')
  expect(provider.authorize).toHaveBeenLastCalledWith({
    audience: 'audience',
    scope: 'offline_access openid profile email',
    prompt: undefined,
    parameters: {mimicPayload: 'a&audience=evil'},
  })
  expect(await service.getAccessToken()).toBe(own.accessToken)

  await startSession()
  expect(stored()).toEqual({...mimicry, mimicPayload: 'a&audience=evil'})
})

it('refuses credentials without a refresh token and keeps what it has', async () => {
  const own = credentialsOf(ADA)
  storeSession(own)
  provider.authorize.mockResolvedValue({...credentialsOf(BEN), refreshToken: ''})
  await expect(create().authorize()).rejects.toThrow('do not contain a refreshToken')
  expect(stored()).toEqual(own)
})
