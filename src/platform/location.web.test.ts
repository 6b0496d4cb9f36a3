/** @jest-environment jsdom */
import {deviceLocation} from './location.web'
import {ERROR_CODES} from './locationErrors'

const geolocation = {watchPosition: jest.fn(), clearWatch: jest.fn()}
Object.assign(navigator, {geolocation})

it.each([
  [1, true, ERROR_CODES.LOCATION_PERMISSION_DENIED],
  [2, true, ERROR_CODES.LOCATION_UNKNOWN],
  [2, false, ERROR_CODES.NETWORK_ERROR],
])('reports why the browser found no position (code %i, online: %s)', (code, isOnline, reason) => {
  jest.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline)
  geolocation.watchPosition.mockImplementation((_, fail) => fail({code}))
  const onFailure = jest.fn()
  deviceLocation.watch(jest.fn(), onFailure)
  expect(onFailure).toHaveBeenCalledWith(reason)
})

it('watches the position in the background only while the page is hidden', () => {
  const watches = new Set<number>()
  geolocation.watchPosition.mockImplementation(() => {
    watches.add(watches.size + 1)
    return watches.size
  })
  geolocation.clearWatch.mockImplementation(id => watches.delete(id))
  const isHidden = jest.spyOn(document, 'hidden', 'get')
  const turn = (hidden: boolean) => {
    isHidden.mockReturnValue(hidden)
    document.dispatchEvent(new Event('visibilitychange'))
    return watches.size
  }

  const stop = deviceLocation.watchInBackground(jest.fn(), jest.fn())
  expect([watches.size, turn(true), turn(false), turn(true)]).toEqual([0, 1, 0, 1])
  stop()
  expect([watches.size, turn(true)]).toEqual([0, 0])
})
