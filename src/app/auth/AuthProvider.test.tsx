import {act, renderHook, waitFor, type RenderHookResult} from '@testing-library/react-native'
import type {PropsWithChildren} from 'react'
import {AppState, type AppStateStatus} from 'react-native'
import {Provider} from 'react-redux'

import {queryClient} from '@/api/cache/queryClient'
import {clear, getItem, setItem, STORAGE_KEYS} from '@/config/deviceStore'
import {useIdentity} from '@/identity'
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
} from '@/identity/testing/device'
import {useAuth} from '@/identity/useAuth'
import {getFreshToken} from '@/kernel/freshToken'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {dialogs} from '@/platform/dialogs'
import {links} from '@/platform/links'
import {logService} from '@/platform/logService'
import {messaging} from '@/platform/messaging'
import {push} from '@/platform/push'
import root, {resetAppState} from '@/store'
import {authSetUserId} from '@/store/auth'
import {dismissToast} from '@/store/toast'
import {timeCardsQueryClient} from '@/time-cards/queryClient'
import {LocaleSettings} from '@/utils/LocaleSettings'

import {AuthProvider} from './AuthProvider'

jest.mock('@/config/BuildConfig', () => ({BuildConfig: {apiUrl: 'https://api.test'}}))
jest.mock('@/platform/secureStore', () => jest.requireActual('@/identity/testing/device'))
jest.mock('@/platform/identityProvider', () => ({
  createIdentityProviderClient: () => jest.requireActual('@/identity/testing/device').provider,
}))
jest.mock('@/platform/networkState', () => ({networkState: {useNetworkState: () => ({type: 'wifi'})}}))
jest.mock('@/platform/links', () => ({links: {getLaunchUrl: jest.fn(), onUrl: jest.fn()}}))
jest.mock('@/app/loadSignedInApp', () => ({loadSignedInApp: async () => {}}))
jest.mock('@/platform/push', () => ({push: {setAppId: jest.fn(), removeExternalUserId: jest.fn()}}))
jest.mock('@/platform/messaging', () => ({messaging: {logout: jest.fn()}}))

const company = {company_id: 3, name: 'Corvane', i18n_locale: 'de-DE', timezone: 'Europe/Berlin'}
const recordOf = ({userId, email}: typeof ADA) => ({
  user_id: userId,
  company_id: 3,
  email_address: email,
  timezone: '',
  company,
})

/** The user endpoint. It answers with the user to whom the token belongs, unless a test sets another answer. */
type FetchUser = (url: string, init: RequestInit) => Promise<Response>
const fetchUser = jest.fn<ReturnType<FetchUser>, Parameters<FetchUser>>()

const answer = (status: number, body: object) => Response.json(body, {status})

const ownerOf = (token: string) => {
  const claims = JSON.parse(Buffer.from(token.split('.')[1], 'base64url').toString())
  return [ADA, BEN].find(({userId}) => userId === claims['https://api.test/cv_user_id'])!
}

const userOfToken: FetchUser = async (_, {headers}) =>
  answer(200, recordOf(ownerOf((headers as Record<string, string>).Authorization.replace('Bearer ', ''))))

const useScreen = () => ({auth: useAuth(), identity: useIdentity()})
let screen: RenderHookResult<ReturnType<typeof useScreen>, unknown>
const auth = () => screen.result.current.auth
const identity = () => screen.result.current.identity

const App = ({children}: PropsWithChildren) => (
  <Provider store={root.store}>
    <AuthProvider>{children}</AuthProvider>
  </Provider>
)

async function start({launchUrl = null as string | null} = {}) {
  jest.mocked(links.getLaunchUrl).mockResolvedValue(launchUrl)
  screen = renderHook(useScreen, {wrapper: App})
  await act(async () => {})
}

const openLink = (url: string) => {
  const [listener] = jest.mocked(links.onUrl).mock.lastCall!
  listener(url)
}

const queryCaches = [queryClient, timeCardsQueryClient]
const storedPayload = () => secureStore.contents.get('mimicPayload')
const toast = () => root.store.getState().toast
const isIdle = () => waitFor(() => expect(auth().isAuthInProgress).toBe(false))

let bringToFront: (state: AppStateStatus) => void

beforeEach(async () => {
  secureStore.contents.clear()
  provider.authorize.mockReset()
  provider.refresh.mockReset()
  fetchUser.mockReset().mockImplementation(userOfToken)
  globalThis.fetch = fetchUser as unknown as typeof fetch
  jest.mocked(links.onUrl).mockReturnValue(() => {})
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    bringToFront = listener as typeof bringToFront
    return {remove() {}}
  })
  jest.spyOn(console, 'warn').mockImplementation()
  jest.spyOn(console, 'log').mockImplementation()
  root.store.dispatch(resetAppState())
  await root.persistor.settled()
  await setItem('ANY_ENTRY', '')
})

it('signs in only once after a double tap, and makes the user known everywhere in the app', async () => {
  const credentials = credentialsOf(ADA)
  provider.authorize.mockResolvedValue(credentials)
  await start()

  await act(async () => {
    expect(await Promise.all([auth().login(), auth().login()])).toEqual([true, true])
  })

  expect(provider.authorize).toHaveBeenCalledTimes(1)
  expect(auth()).toMatchObject({
    isAuthenticated: true,
    isAuthInProgress: false,
    accessToken: credentials.accessToken,
    user: {user_id: ADA.userId, _spoofed: false},
  })
  expect(identity()).toMatchObject({userId: ADA.userId, securityLevelId: 1})
  expect(KernelAuthentication.getUserId()).toBe(ADA.userId)
  expect(KernelAuthentication.isUserAuthenticated()).toBe(true)
  expect(root.store.getState().auth).toMatchObject({apiToken: credentials.accessToken, userId: ADA.userId})
  expect(LocaleSettings.get()).toMatchObject({locale: 'de-DE', unit: 'imperial', timezone: 'Europe/Berlin'})
})

it('replaces the access token everywhere in the app after a renewal', async () => {
  jest.useFakeTimers()
  storeSession(credentialsOf(ADA))
  provider.refresh.mockResolvedValueOnce(credentialsOf(ADA, {lifetimeMs: 10_000}))
  await start()
  const renewed = credentialsOf(ADA)
  provider.refresh.mockResolvedValueOnce(renewed)

  await act(() => jest.advanceTimersByTimeAsync(10_000))

  expect(auth().accessToken).toBe(renewed.accessToken)
  expect(KernelAuthentication.getToken()).toBe(renewed.accessToken)
  expect(root.store.getState().auth.apiJWT).toBe(renewed.accessToken)
  expect(await getFreshToken()).toBe(renewed.accessToken)
  expect(provider.refresh).toHaveBeenCalledTimes(2)
  jest.useRealTimers()
})

it('shows only one message if the session was refused, and does not sign out', async () => {
  storeSession(credentialsOf(ADA))
  provider.refresh.mockResolvedValueOnce(credentialsOf(ADA)).mockRejectedValue(refused('invalid_grant'))
  await start()
  await setItem(STORAGE_KEYS.THEME, 'dark')
  const {accessToken} = auth()

  await act(async () => {
    await expect(getFreshToken(accessToken)).rejects.toThrow('invalid_grant')
  })
  expect(toast().message.text).toBe('Your sign-in has ended. Please log out and sign in again.')
  expect(auth()).toMatchObject({isAuthenticated: true, accessToken, user: {user_id: ADA.userId}})
  expect(KernelAuthentication.getUserId()).toBe(ADA.userId)
  expect(await getItem(STORAGE_KEYS.THEME)).toBe('dark')

  root.store.dispatch(dismissToast())
  await act(async () => {
    bringToFront('active')
    await expect(getFreshToken()).rejects.toBeDefined()
  })
  expect(toast().isVisible).toBe(false)
  expect(provider.refresh).toHaveBeenCalledTimes(2)
})

it('finishes an interrupted sign-out when the app starts again', async () => {
  // The sign-out had erased the tokens, but nothing else.
  root.store.dispatch(authSetUserId(ADA.userId))
  await setItem(STORAGE_KEYS.THEME, 'dark')
  jest.mocked(push.removeExternalUserId).mockClear()
  await start()
  await isIdle()

  expect(push.removeExternalUserId).toHaveBeenCalledTimes(1)
  expect(await getItem(STORAGE_KEYS.THEME)).toBeUndefined()
  expect(root.store.getState().auth.userId).toBe('')
  expect(toast().isVisible).toBe(false)

  screen.unmount()
  await start()
  await isIdle()
  expect(push.removeExternalUserId).toHaveBeenCalledTimes(1)
})

it('signs out completely even if a clean-up step fails during a token renewal', async () => {
  storeSession(credentialsOf(ADA))
  provider.refresh.mockResolvedValueOnce(credentialsOf(ADA, {lifetimeMs: -1000}))
  await start()
  queryCaches.forEach(cache => cache.setQueryData(['assets'], ['Digger 9000']))
  await setItem(STORAGE_KEYS.ASSET_FILTERS_STATE, 'diggers')
  await setItem(STORAGE_KEYS.WORK_ORDER_PHOTOS, '[]')
  const hanging = later<ReturnType<typeof credentialsOf>>()
  provider.refresh.mockReturnValueOnce(hanging.promise)
  const token = expect(getFreshToken()).rejects.toThrow('The session is over')
  await waitFor(() => expect(provider.refresh).toHaveBeenCalledTimes(2))
  jest.mocked(messaging.logout).mockRejectedValueOnce(new Error('no messaging today'))

  await act(async () => void (await auth().logout()))
  hanging.resolve(credentialsOf(ADA))

  await token
  await expect(getFreshToken()).rejects.toThrow('Nobody is signed in')
  expect(auth()).toMatchObject({isAuthenticated: false, isAuthInProgress: false, user: undefined})
  expect(identity()).toBeUndefined()
  expect(KernelAuthentication.getToken()).toBe('')
  expect(KernelAuthentication.getUserId()).toBeUndefined()
  expect(root.store.getState().auth.user).toEqual({})
  expect(queryCaches.flatMap(cache => cache.getQueryCache().getAll())).toEqual([])
  expect(await getItem(STORAGE_KEYS.ASSET_FILTERS_STATE)).toBeUndefined()
  expect(await getItem(STORAGE_KEYS.WORK_ORDER_PHOTOS)).toBe('[]')

  screen.unmount()
  await start()
  expect(secureStore.contents.size).toBe(0)
  expect(auth().isAuthenticated).toBe(false)
})

it.each([
  ['the user cannot be loaded', () => fetchUser.mockResolvedValueOnce(answer(500, {}))],
  ['the server returns another user', () => fetchUser.mockResolvedValueOnce(answer(200, recordOf(BEN)))],
  ['the user has no company', () => fetchUser.mockResolvedValueOnce(answer(200, {user_id: 7}))],
  [
    'the token contains no user id',
    () =>
      provider.authorize.mockResolvedValueOnce(
        credentialsOf(ADA, {claims: {'https://api.test/cv_user_id': undefined}}),
      ),
  ],
  ['the identity provider refuses', () => provider.authorize.mockRejectedValueOnce(refused('unauthorized'))],
])('shows an error at sign-in if %s, and lets the user try again', async (_, fail) => {
  fail()
  provider.authorize.mockResolvedValue(credentialsOf(ADA))
  await start()

  await act(async () => expect(await auth().login()).toBe(false))
  expect(auth()).toMatchObject({isAuthenticated: false, isAuthInProgress: false})
  expect(toast()).toMatchObject({isVisible: true, message: {type: 'error'}})
  expect(root.store.getState().auth.apiToken).toBe('')

  await act(async () => expect(await auth().login()).toBe(true))
  expect(toast().isVisible).toBe(false)
})

it('shows no error if the user closes the sign-in page', async () => {
  provider.authorize.mockRejectedValue(cancelled)
  await start()
  await act(async () => expect(await auth().login()).toBe(false))
  expect(auth().isAuthInProgress).toBe(false)
  expect(toast().isVisible).toBe(false)
})

describe('with a stored session', () => {
  const own = credentialsOf(ADA)
  beforeEach(async () => {
    storeSession(own)
    await setItem(STORAGE_KEYS.THEME, 'dark')
  })

  it.each([
    ['the identity provider', () => provider.refresh.mockRejectedValueOnce(noNetwork)],
    ['the user endpoint', () => fetchUser.mockRejectedValueOnce(new TypeError('Network request failed'))],
  ])('signs in at the start even if one answer of %s gets lost', async (_, loseAnswer) => {
    provider.refresh.mockResolvedValue(credentialsOf(ADA))
    loseAnswer()
    await start()
    await waitFor(() => expect(auth().isAuthenticated).toBe(true))
    expect(toast().isVisible).toBe(false)
  })

  const beBusy = async () => answer(503, {})
  it.each([
    ['the identity provider', () => provider.refresh.mockRejectedValue({status: 503})],
    ['the user endpoint', () => fetchUser.mockImplementationOnce(beBusy).mockImplementationOnce(beBusy)],
  ])('keeps the session if %s is busy, and lets another user sign in', async (_, makeBusy) => {
    provider.refresh.mockResolvedValue(credentialsOf(ADA))
    root.store.dispatch(authSetUserId(ADA.userId))
    makeBusy()
    await start()
    expect(auth().isAuthenticated).toBe(false)
    expect(toast().message.text).toBe('You could not be signed in. Please try again.')
    expect(secureStore.contents.size).toBe(3)
    expect(await getItem(STORAGE_KEYS.THEME)).toBe('dark')

    provider.refresh.mockRejectedValue({status: 503})
    provider.authorize.mockResolvedValue(credentialsOf(BEN))
    await act(async () => expect(await auth().login()).toBe(true))
    expect(auth().user?.user_id).toBe(BEN.userId)
    expect(await getItem(STORAGE_KEYS.THEME)).toBeUndefined()
  })

  it.each([
    ['when the app returns to the foreground', () => bringToFront('active')],
    ['at the next press on "Sign In"', () => void auth().login()],
  ])('signs in without a password after an offline start %s', async (_, retry) => {
    provider.refresh.mockRejectedValue(noNetwork)
    await start()
    provider.refresh.mockResolvedValue(credentialsOf(ADA))
    expect(auth()).toMatchObject({isAuthenticated: false, isAuthInProgress: false})
    expect(await getItem(STORAGE_KEYS.THEME)).toBe('dark')

    await act(async () => retry())
    await waitFor(() => expect(auth().isAuthenticated).toBe(true))
    expect(provider.authorize).not.toHaveBeenCalled()
  })

  it('ends the session after the app was reinstalled', async () => {
    await clear()
    provider.refresh.mockResolvedValue(credentialsOf(ADA))
    await start()
    expect(auth().isAuthenticated).toBe(false)
    expect(secureStore.contents.size).toBe(0)
  })

  it('removes the data of the last user if the session is refused', async () => {
    provider.refresh.mockRejectedValueOnce(refused('invalid_grant'))
    await start()
    await isIdle()
    expect(auth().isAuthenticated).toBe(false)
    expect(await getItem(STORAGE_KEYS.THEME)).toBeUndefined()
    expect(push.removeExternalUserId).toHaveBeenCalled()
    expect(toast().isVisible).toBe(true)
  })

  it('does not restore a mimicry session after a restart', async () => {
    secureStore.contents.set('mimicPayload', 'payload')
    await start()
    await isIdle()
    expect(secureStore.contents.size).toBe(0)
    expect(provider.refresh).not.toHaveBeenCalled()
  })
})

describe('a mimicry link', () => {
  const link = 'ambrel://mimicLink?mimicPayload=secret'
  const mimicry = () => credentialsOf(BEN, {by: ADA.email})

  beforeEach(() => {
    jest.useFakeTimers()
    storeSession(credentialsOf(ADA))
    provider.refresh.mockImplementation(async () => credentialsOf(ADA))
    jest.spyOn(dialogs, 'ask').mockResolvedValue(1)
  })
  afterEach(() => jest.useRealTimers())

  const follow = (url: string) =>
    act(async () => {
      openLink(url)
      await jest.advanceTimersByTimeAsync(500)
    })

  it('replaces the running session with the session of the other user', async () => {
    provider.authorize.mockResolvedValue(mimicry())
    await start()
    queryCaches.forEach(cache => cache.setQueryData(['assets'], ['Digger 9000']))

    // Until the user changes, a request in Ada's name must get Ada's token.
    const owners = new Set<number>()
    const keepAsking = async () => {
      while (KernelAuthentication.getUserId() === ADA.userId)
        owners.add(ownerOf(await getFreshToken()).userId)
    }
    fetchUser.mockImplementationOnce((...request) => {
      void keepAsking()
      return userOfToken(...request)
    })
    await follow(link)
    expect([...owners]).toEqual([ADA.userId])

    expect(auth().user).toMatchObject({user_id: BEN.userId, _spoofed: true})
    expect(identity()?.userId).toBe(BEN.userId)
    expect(KernelAuthentication.getUserId()).toBe(BEN.userId)
    expect(queryCaches.flatMap(cache => cache.getQueryCache().getAll())).toEqual([])
    expect(storedPayload()).toBe('secret')
  })

  it.each([
    ['is declined', link, () => jest.mocked(dialogs.ask).mockResolvedValue(0)],
    ['is cancelled', link, () => provider.authorize.mockRejectedValue(cancelled)],
    ['is refused', link, () => provider.authorize.mockRejectedValue(refused('unauthorized'))],
    [
      'leads to a user who cannot be loaded',
      link,
      () => {
        provider.authorize.mockResolvedValue(mimicry())
        fetchUser.mockImplementation(async (...request) =>
          fetchUser.mock.calls.length > 1 ? answer(500, {}) : userOfToken(...request),
        )
      },
    ],
    ['is malformed', 'ambrel://mimicLink?mimicPayload=', () => {}],
  ])('that %s does not change the running session', async (_, url, arrange) => {
    arrange()
    const logged = jest.spyOn(logService, 'error')
    await start()
    const {accessToken} = auth()
    await follow(url)

    expect(auth()).toMatchObject({isAuthenticated: true, isAuthInProgress: false, accessToken})
    expect(auth().user?.user_id).toBe(ADA.userId)
    expect(await getFreshToken()).toBe(accessToken)
    await act(async () => void (await auth().auth0Service.reauthorize()))
    expect(provider.refresh).toHaveBeenLastCalledWith(expect.any(String), undefined)
    const log = [logged, console.log, console.warn].map(log => jest.mocked(log).mock.calls)
    expect(JSON.stringify(log)).not.toContain('secret')
  })

  it('does not sign in the previous user again after a sign-out', async () => {
    secureStore.contents.clear()
    provider.authorize.mockResolvedValue(credentialsOf(ADA))
    await start()
    await follow(link)
    expect(auth().isAuthenticated).toBe(false)
    expect(toast().message.text).toBe('This sign-in link is not valid.')
  })

  it.each([
    ['is declined', link, () => jest.mocked(dialogs.ask).mockResolvedValue(0), ''],
    ['is cancelled', link, () => provider.authorize.mockRejectedValue(cancelled), ''],
    [
      'is refused',
      link,
      () => provider.authorize.mockRejectedValue(refused('Ask your manager for access')),
      'You could not be signed in: Ask your manager for access',
    ],
    ['is malformed', 'ambrel://mimicLink?mimicPayload=', () => {}, 'This sign-in link is not valid.'],
  ])('that starts the app and %s restores the stored session', async (_, url, arrange, message) => {
    arrange()
    await start({launchUrl: url})
    expect(provider.refresh).not.toHaveBeenCalled()
    await act(() => jest.advanceTimersByTimeAsync(500))
    expect(auth().user?.user_id).toBe(ADA.userId)
    expect(toast().message.text).toBe(message)
  })
})
