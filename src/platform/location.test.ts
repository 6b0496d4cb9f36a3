import * as Location from 'expo-location'
import {defineTask} from 'expo-task-manager'
import {AppState} from 'react-native'

import {deviceLocation} from './location'
import {ERROR_CODES} from './LocationError'

jest.mock('expo-task-manager', () => ({defineTask: jest.fn()}))
jest.mock('expo-location', () => ({
  Accuracy: {High: 4},
  getCurrentPositionAsync: jest.fn(),
  startLocationUpdatesAsync: jest.fn(async () => {}),
  stopLocationUpdatesAsync: jest.fn(async () => {}),
}))
const onPhone = jest.mocked(Location)
const [[, runTask]] = jest.mocked(defineTask).mock.calls

const {LOCATION_UNKNOWN, LOCATION_PERMISSION_DENIED, LOCATION_REQUEST_CANCELLED, LOCATION_TIMEOUT} =
  ERROR_CODES

it.each([
  ['ERR_LOCATION_UNAUTHORIZED', LOCATION_PERMISSION_DENIED],
  ['ERR_DENIED_FOREGROUND_LOCATION_PERMISSION', LOCATION_PERMISSION_DENIED],
  ['ERR_LOCATION_SERVICES_DISABLED', LOCATION_PERMISSION_DENIED],
  ['ERR_LOCATION_REQUEST_CANCELED', LOCATION_REQUEST_CANCELLED],
  ['ERR_LOCATION_REQUEST_CANCELLED', LOCATION_REQUEST_CANCELLED],
  ['ERR_CURRENT_LOCATION_IS_UNAVAILABLE', LOCATION_UNKNOWN],
  [undefined, LOCATION_UNKNOWN],
])('tells the reason of %s', async (reason, code) => {
  onPhone.getCurrentPositionAsync.mockRejectedValue(Object.assign(new Error(), {code: reason}))
  await expect(deviceLocation.getPosition()).rejects.toMatchObject({name: 'LocationError', code})
})

it('ends a search that has no end', async () => {
  jest.useFakeTimers()
  onPhone.getCurrentPositionAsync.mockReturnValue(new Promise(() => {}))
  const search = expect(deviceLocation.getPosition()).rejects.toMatchObject({code: LOCATION_TIMEOUT})
  await jest.advanceTimersByTimeAsync(30_000)
  await search
  jest.useRealTimers()
})

it('goes on in the background while somebody listens, and no longer', async () => {
  let goTo = (_: string) => {}
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    goTo = listener as typeof goTo
    return {remove() {}}
  })
  const deliver = (latitudes: number[], error: unknown = null) => {
    const locations = latitudes.map(latitude => ({coords: {latitude}, timestamp: 0}))
    return runTask({data: {locations}, error} as never)
  }
  const seen: unknown[] = []
  // Android's answer while another app is in front
  onPhone.startLocationUpdatesAsync.mockRejectedValueOnce(new Error('Foreground service cannot be started'))
  jest.spyOn(console, 'warn').mockImplementation()

  const stop = deviceLocation.watchInBackground(fix => seen.push(fix && fix.coords.latitude))
  goTo('active')
  expect(onPhone.startLocationUpdatesAsync).toHaveBeenCalledTimes(2)
  await deliver([32, 33])
  await deliver([], {message: 'Lost'})
  expect(seen).toEqual([33, null])

  stop()
  onPhone.stopLocationUpdatesAsync.mockClear()
  await deliver([34]) // of an app that was ended before it could stop
  expect(onPhone.stopLocationUpdatesAsync).toHaveBeenCalledTimes(1)
  expect(seen).toHaveLength(2)
})
