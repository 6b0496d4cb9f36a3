/** @jest-environment jsdom */
import {deviceLocation} from './location.web'
import {ERROR_CODES} from './LocationError'

const getCurrentPosition = jest.fn<void, Parameters<Geolocation['getCurrentPosition']>>()
Object.assign(navigator, {geolocation: {getCurrentPosition}})

it.each([
  [1, true, ERROR_CODES.LOCATION_PERMISSION_DENIED],
  [2, true, ERROR_CODES.LOCATION_UNKNOWN],
  [2, false, ERROR_CODES.NETWORK_ERROR],
])('tells the reason of code %i, online %s', async (code, isOnline, reason) => {
  jest.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline)
  getCurrentPosition.mockImplementation((_, fail) => fail?.({code} as GeolocationPositionError))
  await expect(deviceLocation.getPosition()).rejects.toMatchObject({name: 'LocationError', code: reason})
})

it('does not wait for ever for a user who never answers the browser', async () => {
  jest.useFakeTimers()
  getCurrentPosition.mockImplementation(() => {})
  const search = expect(deviceLocation.getPosition()).rejects.toMatchObject({
    code: ERROR_CODES.LOCATION_TIMEOUT,
  })
  await jest.advanceTimersByTimeAsync(30_000)
  await search
  jest.useRealTimers()
})
