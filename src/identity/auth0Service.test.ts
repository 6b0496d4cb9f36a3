import {createAuth0Service} from './auth0Service'
import {SessionRefusedError} from './errors'
import {
  ADA,
  BEN,
  cancelled,
  credentialsOf,
  later,
  noNetwork,
  provider,
  refused,
  secureStore,
  storeSession,
} from './testing/device'

jest.mock('@/platform/logError')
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

/** Makes a service and signs a user in, who has just received these credentials. */
async function signedInWith(credentials: ReturnType<typeof credentialsOf>) {
  provider.authorize.mockResolvedValueOnce(credentials)
  const service = create()
  await (await service.authorize()).startSession()
  return service
}

it('renews a stored token only once for several requests, and keeps tokens that were not replaced', async () => {
  const old = credentialsOf(ADA)
  const {accessToken} = credentialsOf(ADA)
  storeSession(old)
  provider.refresh.mockResolvedValue({accessToken})
  const service = create()

  const tokens = await Promise.all([service.getAccessToken(), service.getIdToken(), service.getAccessToken()])

  expect(tokens).toEqual([accessToken, old.idToken, accessToken])
  expect(await service.getAccessToken()).toBe(accessToken)
  expect(provider.refresh).toHaveBeenCalledTimes(1)
  expect(stored()).toEqual({...old, accessToken})
})

it('renews tokens even if the device is full, and never uses a refresh token twice', async () => {
  const old = credentialsOf(ADA)
  const [next, last] = [credentialsOf(ADA), credentialsOf(ADA)]
  storeSession(old)
  provider.refresh.mockResolvedValueOnce(next).mockResolvedValueOnce(last)
  const service = create()
  const write = jest.spyOn(secureStore, 'setItem').mockRejectedValue(new Error('full'))
  expect(await service.getAccessToken()).toBe(next.accessToken)
  write.mockRestore()
  expect(await service.getAccessToken(next.accessToken)).toBe(last.accessToken)
  expect(provider.refresh.mock.calls.map(([token]) => token)).toEqual([old.refreshToken, next.refreshToken])
  expect(stored()).toEqual(last)
})

it.each([
  ['correct', 0],
  ['an hour slow', 3_600_000],
  ['an hour fast', -3_600_000],
])('uses a token until it expires when the device clock is %s', async (_, aheadMs) => {
  jest.useFakeTimers()
  const first = credentialsOf(ADA, {lifetimeMs: 60_000, aheadMs})
  const next = credentialsOf(ADA)
  const service = await signedInWith(first)
  provider.refresh.mockResolvedValue(next)

  jest.advanceTimersByTime(59_000)
  expect(await service.getAccessToken()).toBe(first.accessToken)
  jest.advanceTimersByTime(1000)
  expect(await service.getAccessToken()).toBe(next.accessToken)
  jest.useRealTimers()
})

it('never uses a refused token again, and renews it only once', async () => {
  const [first, next] = [credentialsOf(ADA), credentialsOf(ADA)]
  const service = await signedInWith(first)
  provider.refresh.mockRejectedValueOnce(noNetwork).mockResolvedValueOnce(next)

  await expect(service.getAccessToken(first.accessToken)).rejects.toThrow(noNetwork.message)
  expect(await service.getAccessToken()).toBe(next.accessToken)
  expect(await service.getAccessToken(first.accessToken)).toBe(next.accessToken)
  expect(provider.refresh).toHaveBeenCalledTimes(2)
})

it('stops renewing after a refusal and reports it once, but retries after a busy provider', async () => {
  const service = await signedInWith(credentialsOf(ADA))
  const results: unknown[] = []
  service.listenToRenewals(result => results.push(result))
  provider.refresh.mockRejectedValueOnce({status: 503}).mockRejectedValueOnce(refused('invalid_grant'))

  await expect(service.reauthorize()).rejects.toMatchObject({name: 'NoAnswerError', isInReach: true})
  expect(results).toEqual([])
  await expect(service.reauthorize()).rejects.toThrow('invalid_grant')
  await expect(service.reauthorize()).rejects.toThrow('invalid_grant')
  expect(results).toEqual([expect.any(SessionRefusedError)])
  expect(provider.refresh).toHaveBeenCalledTimes(2)

  const next = credentialsOf(BEN)
  provider.authorize.mockResolvedValueOnce(next)
  await (await service.authorize()).startSession()
  provider.refresh.mockResolvedValueOnce(next)
  await service.reauthorize()
})

it.each([
  ['nobody', undefined],
  ['another user', BEN],
])('ignores a renewed token that arrives when %s is signed in', async (_, next) => {
  storeSession(credentialsOf(ADA, {lifetimeMs: -1000}))
  const answer = later<ReturnType<typeof credentialsOf>>()
  provider.refresh.mockReturnValueOnce(answer.promise)
  const service = create()
  const token = service.getAccessToken()
  // Wait until the renewal request has been sent.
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

it('lets a mimicry link set only its payload, and keeps the old session until the new one starts', async () => {
  const own = credentialsOf(ADA)
  const service = await signedInWith(own)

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

  // While the tokens are being replaced, callers get the tokens of the person who is still signed in.
  const offered: string[] = []
  let hasStarted = false
  const starting = startSession(() => void (hasStarted = true))
  while (!hasStarted) offered.push(await service.getAccessToken())
  await starting
  expect(new Set(offered)).toEqual(new Set([own.accessToken]))
  expect(await service.getAccessToken()).toBe(mimicry.accessToken)
  expect(stored()).toEqual({...mimicry, mimicPayload: 'a&audience=evil'})
})

it('rejects credentials without a refresh token and keeps the stored session', async () => {
  const own = credentialsOf(ADA)
  storeSession(own)
  provider.authorize.mockResolvedValue({...credentialsOf(BEN), refreshToken: ''})
  await expect(create().authorize()).rejects.toThrow('do not contain a refreshToken')
  expect(stored()).toEqual(own)
})
