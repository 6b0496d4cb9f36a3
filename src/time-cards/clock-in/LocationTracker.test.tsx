import {QueryClientProvider} from '@tanstack/react-query'
import {act, render} from '@testing-library/react-native'
import {Provider} from 'react-redux'

import {queryClient} from '@/api/cache/queryClient'
import {showClock} from '@/api/thunks/clock'
import {
  FollowInBackgroundContext,
  LocationContext,
  type LocationState,
  NOT_KNOWN_YET,
} from '@/components/location/LocationContext'
import {useAuth} from '@/identity/useAuth'
import root, {resetAppState} from '@/store'
import {authSetUserId} from '@/store/auth'

import {API_CALL_GATE} from '../queries/userStatus'
import {signIn, startFakeServer} from '../testing'
import {LocationTracker} from './LocationTracker'

jest.mock('@/config/BuildConfig', () => ({BuildConfig: {apiUrl: 'https://api.test'}}))
jest.mock('@/identity/useAuth')

const ADA = 7
const BEN = 8

const at = (latitude: number) =>
  ({location: {coords: {latitude, longitude: -96}, timestamp: ''}, errorMessage: null}) as LocationState

const clocks: Record<number, string> = {}
const statusOf = (userId: number) => () => ({body: {time_tracking_state: clocks[userId]}})
const followInBackground = jest.fn()
let requests: ReturnType<typeof startFakeServer>
const breadcrumbs = () =>
  requests
    .filter(({name}) => name.endsWith('/location-breadcrumbs'))
    .map(({name, body}) => `${name.match(/\d+/)} at ${body.latitude}`)

function arrive(userId?: number, fields = {}) {
  signIn(userId)
  root.store.dispatch(resetAppState())
  if (userId) root.store.dispatch(authSetUserId(userId))
  const user = userId && {user_id: userId, ...fields}
  jest.mocked(useAuth).mockReturnValue({isAuthenticated: Boolean(userId), user} as never)
}

const App = ({position = at(32)}) => (
  <QueryClientProvider client={queryClient}>
    <Provider store={root.store}>
      <FollowInBackgroundContext.Provider value={followInBackground}>
        <LocationContext.Provider value={position}>
          <LocationTracker />
        </LocationContext.Provider>
      </FollowInBackgroundContext.Provider>
    </Provider>
  </QueryClientProvider>
)

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

beforeEach(() => {
  jest.useFakeTimers()
  requests = startFakeServer({
    [`GET /time-tracking/users/${ADA}/status`]: statusOf(ADA),
    [`GET /time-tracking/users/${BEN}/status`]: statusOf(BEN),
  })
  followInBackground.mockClear()
})
afterEach(() => jest.useRealTimers())

it.each([
  ['clocked in', 'ON', ADA, {}, at(32), ['7 at 32', '7 at 32', '7 at 32']],
  ['clocked in, but without a position', 'ON', ADA, {}, NOT_KNOWN_YET, []],
  ['on a break', 'BREAK', ADA, {}, at(32), []],
  ['clocked out', 'OFF', ADA, {}, at(32), []],
  ['someone else views the app as this user', 'ON', ADA, {_spoofed: true}, at(32), []],
  ['signed out', 'ON', undefined, {}, at(32), []],
])('sends the position only while clocked in: %s', async (_, clock, userId, fields, position, left) => {
  clocks[ADA] = clock
  arrive(userId, fields)
  render(<App position={position} />)
  await pass(2 * API_CALL_GATE + 5_000)
  expect(breadcrumbs()).toEqual(left)
})

it('tracks from the clock-in on a work order until the clock-out, even on another device', async () => {
  clocks[ADA] = 'OFF'
  arrive(ADA)
  render(<App />)
  await pass(30_000)

  clocks[ADA] = 'ON'
  act(() => void root.store.dispatch(showClock('ON', null)))
  expect(followInBackground).toHaveBeenLastCalledWith(true)
  await pass(1_000)
  expect(breadcrumbs()).toHaveLength(1)

  const {fetch} = globalThis
  globalThis.fetch = async () => new Response('') // of a gateway, which knows nothing of the clock
  await pass(API_CALL_GATE)
  expect(followInBackground).toHaveBeenLastCalledWith(true)
  globalThis.fetch = fetch

  clocks[ADA] = 'OFF'
  await pass(3 * API_CALL_GATE)
  expect(breadcrumbs()).toHaveLength(1)
  expect(followInBackground).toHaveBeenLastCalledWith(false)
})

it('keeps sending positions while the phone pauses the timers', async () => {
  clocks[ADA] = 'ON'
  arrive(ADA)
  const {rerender} = render(<App />)
  await pass(0)
  for (const minutes of [1, 2, 3, 4]) {
    jest.setSystemTime(Date.now() + 60_000)
    rerender(<App position={at(32 + minutes)} />)
    await pass(0)
    expect(breadcrumbs()).toHaveLength(1 + Math.floor(minutes / 2))
  }
})

it.each([
  ['another user has signed in', BEN],
  ['nobody is signed in', undefined],
])('ignores a late clock status of the previous user: %s', async (_, next) => {
  let answer = () => {}
  requests = startFakeServer({
    [`GET /time-tracking/users/${ADA}/status`]: () =>
      new Promise(resolve => (answer = () => resolve({body: {time_tracking_state: 'ON'}}))),
    [`GET /time-tracking/users/${BEN}/status`]: statusOf(BEN),
  })
  clocks[BEN] = 'OFF'
  arrive(ADA)
  const {rerender} = render(<App />)
  await pass(0)

  arrive(next)
  rerender(<App />)
  answer()
  await pass(API_CALL_GATE)
  expect(breadcrumbs()).toEqual([])
  expect(followInBackground).toHaveBeenLastCalledWith(false)
})
