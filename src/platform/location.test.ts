import * as Location from 'expo-location'
import {defineTask} from 'expo-task-manager'
import {AppState, type AppStateStatus} from 'react-native'

import {deviceLocation} from './location'
import {ERROR_CODES} from './locationErrors'

jest.mock('expo-task-manager', () => ({defineTask: jest.fn()}))
jest.mock('expo-location', () => ({
  Accuracy: {High: 4},
  hasServicesEnabledAsync: jest.fn(async () => true),
  getCurrentPositionAsync: jest.fn(),
  watchPositionAsync: jest.fn(),
  startLocationUpdatesAsync: jest.fn(async () => {}),
  stopLocationUpdatesAsync: jest.fn(async () => {}),
}))
const phone = jest.mocked(Location)
const [[, runTask]] = jest.mocked(defineTask).mock.calls

const fixAt = (latitude: number) => ({coords: {latitude}, timestamp: 0}) as Location.LocationObject

const seen: unknown[] = []
const listeners: Parameters<typeof deviceLocation.watch> = [
  ({coords}) => seen.push(coords.latitude),
  reason => seen.push(ERROR_CODES[reason]),
]
beforeEach(() => (seen.length = 0))

const refuse = (code?: string) => Promise.reject(Object.assign(new Error(), {code}))
const settle = () => new Promise(process.nextTick)

it.each([
  ['ERR_LOCATION_UNAUTHORIZED', 'LOCATION_PERMISSION_DENIED'],
  ['ERR_DENIED_FOREGROUND_LOCATION_PERMISSION', 'LOCATION_PERMISSION_DENIED'],
  ['ERR_LOCATION_SERVICES_DISABLED', 'LOCATION_PERMISSION_DENIED'],
  ['ERR_LOCATION_REQUEST_CANCELED', 'LOCATION_REQUEST_CANCELLED'],
  ['ERR_LOCATION_REQUEST_CANCELLED', 'LOCATION_REQUEST_CANCELLED'],
  ['ERR_CURRENT_LOCATION_IS_UNAVAILABLE', 'LOCATION_UNKNOWN'],
  [undefined, 'LOCATION_UNKNOWN'],
])('reports the error code %s as %s', async (code, reason) => {
  phone.getCurrentPositionAsync.mockImplementation(() => refuse(code))
  phone.watchPositionAsync.mockImplementation(() => refuse(code))
  deviceLocation.watch(...listeners)
  await settle()
  expect(seen).toEqual([reason])
})

it('keeps a watched position if the single request for a position fails', async () => {
  phone.getCurrentPositionAsync.mockImplementation(async () => settle().then(() => refuse()))
  const remove = jest.fn()
  phone.watchPositionAsync.mockImplementation(async (_, onFix) => {
    onFix(fixAt(32))
    return {remove}
  })
  const stop = deviceLocation.watch(...listeners)
  await settle().then(settle)
  stop()
  await settle()
  expect(seen).toEqual([32])
  expect(remove).toHaveBeenCalled()
})

it('reports the position in the background until the watch is stopped', async () => {
  let returnToFront = () => {}
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    returnToFront = () => (listener as (state: AppStateStatus) => void)('active')
    return {remove() {}}
  })
  const deliver = (latitudes: number[], error: unknown = null) =>
    runTask({data: {locations: latitudes.map(fixAt)}, error} as never)

  // Android refuses to start the task while another app is in the foreground.
  phone.startLocationUpdatesAsync.mockImplementationOnce(() => refuse())
  jest.spyOn(console, 'warn').mockImplementation()
  const stop = deviceLocation.watchInBackground(...listeners)
  await settle()
  returnToFront()
  await settle()
  expect(phone.startLocationUpdatesAsync).toHaveBeenCalledTimes(2)

  AppState.currentState = 'active'
  await deliver([31])
  AppState.currentState = 'background'
  const dueTimer = jest.fn()
  setTimeout(dueTimer)
  await deliver([32, 33])
  expect(dueTimer).toHaveBeenCalled()
  await deliver([], {message: 'Lost'})
  expect(seen).toEqual([33, 'LOCATION_UNKNOWN'])

  stop()
  phone.stopLocationUpdatesAsync.mockClear()
  await deliver([34]) // as after an app that ended before it could stop the task
  expect(phone.stopLocationUpdatesAsync).toHaveBeenCalledTimes(1)
  expect(seen).toHaveLength(2)
})

it('starts to report the position in the background only once the location is switched on', async () => {
  jest.useFakeTimers()
  phone.startLocationUpdatesAsync.mockClear()
  phone.hasServicesEnabledAsync.mockResolvedValueOnce(false)
  const stop = deviceLocation.watchInBackground(...listeners)
  await jest.advanceTimersByTimeAsync(9_000)
  expect(phone.startLocationUpdatesAsync).not.toHaveBeenCalled()
  await jest.advanceTimersByTimeAsync(1_000)
  expect(phone.startLocationUpdatesAsync).toHaveBeenCalledTimes(1)
  stop()
  jest.useRealTimers()
})
