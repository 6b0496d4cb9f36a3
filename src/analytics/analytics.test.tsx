import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {act, render} from '@testing-library/react-native'
import {useEffect} from 'react'

import {useAuth} from '@/identity/useAuth'
import {analytics} from '@/platform/analytics'
import {logError} from '@/platform/logError'
import {messaging} from '@/platform/messaging'

import {AnalyticsEventCatalog, getWorkOrderTypeEvents} from './AnalyticsEventCatalog'
import {clearAnalyticsUser} from './clearAnalyticsUser'
import {heapEvent} from './heapEvent'
import {HeapSetup} from './HeapSetup'

jest.mock('@/platform/buildKeys', () => ({
  buildKeys: {LEVEL: '__DEV__', LOCAL_PLATFORM_URL: 'http://127.0.0.1:4000'},
}))
jest.mock('@/identity/useAuth', () => ({useAuth: jest.fn()}))
jest.mock('@/platform/logError', () => ({logError: jest.fn()}))
jest.useFakeTimers()

const {events, trackPageChange} = AnalyticsEventCatalog

type Request = {path: string; body: any}
let requests: Request[] = []
const eventsSent = () => requests.filter(({path}) => path === '/events').flatMap(({body}) => body)

let failingPath: string | undefined
globalThis.fetch = jest.fn(async (url: string, {body}: {body: string}) => {
  const path = url.replace('http://127.0.0.1:4000/tallibar', '')
  requests.push({path, body: JSON.parse(body)})
  if (path === failingPath) throw new Error('No signal')
  const user_id = Number(requests.at(-1)!.body.idToken?.replace('id token of ', ''))
  const person = {user_id, unique_identity: `Person ${user_id}`, user_hash: `hash ${user_id}`}
  return Response.json(person)
}) as unknown as typeof fetch

// The auth context also returns the same functions each time.
let getIdToken = jest.fn()
const getAccessToken = async () => 'access token'
const signIn = (user_id?: number) =>
  jest.mocked(useAuth).mockReturnValue({
    isAuthenticated: user_id !== undefined,
    user: user_id && {user_id},
    getIdToken: getIdToken.mockResolvedValue(`id token of ${user_id}`),
    getAccessToken,
  } as unknown as ReturnType<typeof useAuth>)

const mounted = jest.fn()
function Screens() {
  useEffect(() => void mounted(), [])
  return null
}
const app = (client: QueryClient) => (
  <QueryClientProvider client={client}>
    <HeapSetup>
      <Screens />
    </HeapSetup>
  </QueryClientProvider>
)
const settle = () => act(() => jest.advanceTimersByTimeAsync(2000))

async function start() {
  const client = new QueryClient()
  signIn()
  const view = await render(app(client))
  const draw = async () => {
    view.rerender(app(client))
    await settle()
  }
  return {draw, unmount: view.unmount}
}

beforeEach(() => {
  requests = []
  failingPath = undefined
  mounted.mockClear()
  jest.mocked(logError).mockClear()
})

it('sends the events of a signed-in user from the first page on, without remounting the screens', async () => {
  const register = jest.spyOn(messaging, 'registerIdentifiedUser')
  const {draw, unmount} = await start()
  events.map.touchFilters()

  signIn(7)
  trackPageChange({to: 'Dashboard'})
  await draw()
  expect(requests[0]).toEqual({
    path: '/identity',
    body: {accessToken: 'access token', idToken: 'id token of 7', level: 'Sandbox'},
  })
  expect(register).toHaveBeenCalledWith({userId: '7'})

  events.assets.touchMapPin({asset_id: 3})
  heapEvent('AmbrelApp - Day View - Click - Time Entry')
  await settle()
  expect(eventsSent()).toMatchObject([
    {name: 'AmbrelApp - Page - Load - Dashboard', properties: {to: 'Dashboard'}, identity: 'Person 7'},
    {name: 'AmbrelApp - Assets - Touch - Map Pin', properties: {asset_id: 3, app_color_theme: 'light'}},
    {name: 'AmbrelApp - Day View - Click - Time Entry'},
  ])
  expect(mounted).toHaveBeenCalledTimes(1)
  await unmount()
})

it('sends each event for the right user, and none after a sign-out', async () => {
  const logout = jest.spyOn(messaging, 'logout')
  const {draw, unmount} = await start()
  signIn(7)
  await draw()
  events.appMenu.logout()
  await act(clearAnalyticsUser)
  expect(logout).toHaveBeenCalled()

  events.appMenu.help()
  signIn()
  await draw()
  signIn(8)
  await draw()
  events.appMenu.About()
  await settle()
  expect(eventsSent()).toMatchObject([
    {name: 'AmbrelApp - App Menu - Touch - Logout', identity: 'Person 7'},
    {name: 'AmbrelApp - App Menu - Touch - About', identity: 'Person 8'},
  ])
  await unmount()
})

it('does not log a network error, and loads the identity again with the next event', async () => {
  const {draw, unmount} = await start()
  failingPath = '/identity'
  signIn(7)
  await draw()
  failingPath = undefined
  events.appMenu.About()
  await settle()
  expect(eventsSent()).toMatchObject([{identity: 'Person 7'}])
  expect(logError).not.toHaveBeenCalled()

  jest.spyOn(analytics, 'track').mockImplementationOnce(() => {
    throw new Error('Odd property')
  })
  events.appMenu.About()
  expect(logError).toHaveBeenCalledWith('Heap Analytics Error', {context: new Error('Odd property')})
  await unmount()
})

it('logs an error and does not start if there are no tokens', async () => {
  const {draw, unmount} = await start()
  signIn(7)
  getIdToken.mockRejectedValue(new Error('secret'))
  await draw()
  expect(jest.mocked(logError).mock.calls).toEqual([['Unable to fetch access and id tokens for tallibar']])
  expect(requests).toEqual([])
  await unmount()
})

it.each([
  [1, 'AmbrelApp - Work Orders - Touch - New Order'],
  [2, 'AmbrelApp - Inspections - Touch - New Inspection'],
  ['1', 'AmbrelApp - Inspections - Touch - New Inspection'],
  [undefined, 'AmbrelApp - Inspections - Touch - New Inspection'],
])('work-order type %j sends "%s"', async (typeId, name) => {
  const track = jest.spyOn(analytics, 'track')
  const {draw, unmount} = await start()
  signIn(7)
  await draw()
  getWorkOrderTypeEvents(typeId).touchNew()
  expect(track).toHaveBeenLastCalledWith(name, expect.anything())
  await unmount()
})
