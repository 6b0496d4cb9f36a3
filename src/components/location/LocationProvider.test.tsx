import {act, renderHook} from '@testing-library/react-native'
import {useContext} from 'react'
import {AppState, type AppStateStatus} from 'react-native'

import {deviceLocation} from '@/platform/location'
import type {Fix} from '@/platform/location.types'
import {ERROR_CODES} from '@/platform/locationErrors'

import {FollowInBackgroundContext, useLocation} from './LocationContext'
import {LocationProvider} from './LocationProvider'

jest.mock('@/platform/location', () => ({
  deviceLocation: {
    hasPermission: jest.fn(),
    requestPermission: jest.fn(),
    watch: jest.fn(),
    watchInBackground: jest.fn(),
  },
}))
const device = jest.mocked(deviceLocation)

const DENIED = 'Location Permission Denied.'
const fixAt = (latitude: number): Fix => ({
  coords: {latitude, longitude: -96} as Fix['coords'],
  timestamp: new Date().toISOString(),
})

/** A watch that answers at once. */
const findAt =
  (latitude: number): typeof deviceLocation.watch =>
  onFix => {
    onFix(fixAt(latitude))
    return () => {}
  }
const search = () => () => {}

let goTo: (state: AppStateStatus) => void
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
const change = (state: AppStateStatus) => act(async () => goTo((AppState.currentState = state)))

beforeEach(() => {
  jest.useFakeTimers()
  jest.resetAllMocks()
  device.hasPermission.mockResolvedValue(true)
  device.requestPermission.mockResolvedValue(false)
  device.watch.mockImplementation(findAt(32))
  AppState.currentState = 'active'
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    goTo = listener as typeof goTo
    return {remove() {}}
  })
})
afterEach(() => jest.useRealTimers())

const useAll = () => ({...useLocation(), followInBackground: useContext(FollowInBackgroundContext)})

async function start() {
  const {result} = renderHook(useAll, {wrapper: LocationProvider})
  await pass(0)
  return () => {
    const {location, errorMessage} = result.current
    return location ? location.coords.latitude : errorMessage
  }
}

it.each([
  ['never if it is already given', true, false, 32, 0],
  ['again if it was given only until the user left the app', false, true, 32, 2],
  ['only once if it is denied', false, false, DENIED, 1],
])('asks for the location permission %s', async (_, isAllowed, isGranted, known, questions) => {
  device.hasPermission.mockResolvedValue(isAllowed)
  device.requestPermission.mockResolvedValue(isGranted)
  const position = await start()
  expect(position()).toBe(known)

  await change('background')
  await change('active')
  expect(device.requestPermission).toHaveBeenCalledTimes(questions)
})

it('finds the position even if Android reports the app as active only after the first render', async () => {
  AppState.currentState = 'background'
  jest.mocked(AppState.addEventListener).mockImplementationOnce(() => {
    AppState.currentState = 'active'
    return {remove() {}}
  })
  const position = await start()
  expect(position()).toBe(32)
})

it('shows an error until the location permission is given in the settings, then finds the position', async () => {
  device.hasPermission.mockResolvedValue(false)
  device.requestPermission.mockReturnValue(new Promise(() => {}))
  const position = await start()
  expect(position()).toBe(DENIED)

  await change('background')
  device.hasPermission.mockResolvedValue(true)
  device.watch.mockImplementation(search)
  await change('active')
  expect(position()).toBeNull()
  act(() => device.watch.mock.lastCall![0](fixAt(33)))
  expect(position()).toBe(33)
})

it.each([
  ['Location Unknown.', ERROR_CODES.LOCATION_UNKNOWN],
  [DENIED, ERROR_CODES.LOCATION_PERMISSION_DENIED],
  ['Network Error.', ERROR_CODES.NETWORK_ERROR],
  ['Location Timeout.', ERROR_CODES.LOCATION_TIMEOUT],
  ['Location Request Cancelled.', ERROR_CODES.LOCATION_REQUEST_CANCELLED],
])('shows "%s" until the next position is found', async (text, reason) => {
  const position = await start()
  device.watch.mockImplementationOnce((_, onFailure) => {
    onFailure(reason)
    return () => {}
  })
  await pass(90_000)
  expect(position()).toBe(text)
  await pass(10_000)
  expect(position()).toBe(32)
})

it('shows a timeout after 30 seconds without a position, but still accepts a late position', async () => {
  device.watch.mockImplementation(search)
  const position = await start()
  await pass(29_000)
  expect(position()).toBeNull()
  await pass(1_000)
  expect(position()).toBe('Location Timeout.')
  act(() => device.watch.mock.lastCall![0](fixAt(33)))
  expect(position()).toBe(33)
})

it('shows "Location Unknown." if the location service fails', async () => {
  device.hasPermission.mockRejectedValue(new Error('No location service'))
  expect((await start())()).toBe('Location Unknown.')
})

it('drops the old position when the app returns after hours in the background', async () => {
  const position = await start()
  await change('background')
  jest.setSystemTime(Date.now() + 3 * 3_600_000)
  device.watch.mockImplementation(search)
  expect(position()).toBe(32)
  await change('active')
  expect(position()).toBeNull()
})

it('tracks the position in the background only while the user is clocked in', async () => {
  const stop = jest.fn()
  device.watchInBackground.mockReturnValue(stop)
  const {result} = renderHook(useAll, {wrapper: LocationProvider})
  await change('background')
  await pass(600_000)
  expect(device.watch).toHaveBeenCalledTimes(1)
  expect(device.watchInBackground).not.toHaveBeenCalled()

  act(() => result.current.followInBackground(true))
  const [onFix, onFailure] = device.watchInBackground.mock.lastCall!
  act(() => onFix(fixAt(40)))
  expect(result.current.location?.coords.latitude).toBe(40)
  act(() => onFailure(ERROR_CODES.LOCATION_UNKNOWN))
  expect(result.current).toMatchObject({location: null, errorMessage: 'Location Unknown.'})

  act(() => result.current.followInBackground(false))
  expect(stop).toHaveBeenCalled()
})
