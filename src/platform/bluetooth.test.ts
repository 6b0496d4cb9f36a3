import * as Location from 'expo-location'
import {AppState, type AppStateStatus, PermissionsAndroid, Platform} from 'react-native'

import {bluetooth} from './bluetooth'
import {deviceLocation} from './location'

/** The services of each scan in their order, or null for all services. The last entry is "ended" if no scan is running. */
const mockScans: (string[] | 'ended' | null)[] = []
jest.mock('react-native-ble-plx', () => ({
  ScanMode: {},
  BleManager: function () {
    return {
      async startDeviceScan(services: string[] | null) {
        if (mockScans.at(-1) === 'ended') mockScans.pop()
        mockScans.push(services)
      },
      async stopDeviceScan() {
        if (mockScans.length > 0 && mockScans.at(-1) !== 'ended') mockScans.push('ended')
      },
    }
  },
}))
jest.mock('expo-task-manager', () => ({defineTask: jest.fn()}))
jest.mock('expo-location', () => ({
  Accuracy: {},
  getForegroundPermissionsAsync: jest.fn(async () => ({granted: false})),
  requestForegroundPermissionsAsync: jest.fn(),
  hasServicesEnabledAsync: async () => true,
  startLocationUpdatesAsync: async () => {},
  stopLocationUpdatesAsync: async () => {},
}))

const {GRANTED, DENIED} = PermissionsAndroid.RESULTS

it.each([
  ['Android 12', 31, GRANTED, true],
  ['Android 12, denied', 31, DENIED, false],
  ['Android 11', 30, GRANTED, true],
  ['Android 11, denied', 30, DENIED, false],
])(
  'asks for Bluetooth only after the question about the location is answered (%s)',
  async (_, version, answer, isPermitted) => {
    jest.replaceProperty(Platform, 'OS', 'android')
    jest.spyOn(Platform, 'Version', 'get').mockReturnValue(version)
    const several = {BLUETOOTH_SCAN: answer, ACCESS_FINE_LOCATION: GRANTED}
    const ask = [
      jest.spyOn(PermissionsAndroid, 'requestMultiple').mockResolvedValue(several as never),
      jest.spyOn(PermissionsAndroid, 'request').mockResolvedValue(answer),
    ]
    const questions = () => ask.reduce((sum, {mock}) => sum + mock.calls.length, 0)
    ask.forEach(question => question.mockClear())
    let answerPosition = (_: {granted: boolean}) => {}
    jest
      .mocked(Location.requestForegroundPermissionsAsync)
      .mockReturnValue(new Promise(resolve => (answerPosition = resolve as never)))

    void deviceLocation.requestPermission()
    const permission = bluetooth.requestPermission()
    await new Promise(setImmediate)
    expect(questions()).toBe(0)
    answerPosition({granted: false})
    expect(await permission).toBe(isPermitted)
    expect(questions()).toBe(1)
  },
)

const TAGS = ['0000fdf4-0000-1000-8000-00805f9b34fb']

/** The last value of each case lists the scans, as `mockScans` does. */
it.each([
  ['keeps one scan running on an iPhone', 'ios', ['background', 'active', 60], [TAGS]],
  ['scans only for tags while an Android app is in the background', 'android', ['background'], [null, TAGS]],
  [
    'scans for all devices again when an Android app returns to the foreground',
    'android',
    [60, 'background', 60, 'active', 0],
    [null, TAGS, null],
  ],
  [
    'keeps the background scan if an Android app returns for only 14 seconds',
    'android',
    ['background', 'active', 14, 'background', 60],
    [null, TAGS],
  ],
  [
    'changes the scan if an Android app returns for 15 seconds',
    'android',
    ['background', 'active', 15, 'background'],
    [null, TAGS, null, TAGS],
  ],
  [
    'does not scan while an Android app is in the background and the user is not clocked in',
    'android',
    ['clock out', 60, 'background', 60, 'active', 0],
    [null, null],
  ],
  [
    'ends the scan if an Android app returns only for a moment, in which the user clocks out',
    'android',
    ['background', 'active', 'clock out', 'background'],
    [null, TAGS, 'ended'],
  ],
  [
    'scans only for tags if a scan starts while an Android app is in the background',
    'android',
    ['background', 'scan', 60],
    [null, TAGS, TAGS],
  ],
  [
    'does not scan after sign-out, even when an Android app goes to the background',
    'android',
    ['stop', 'background', 60],
    [null, 'ended'],
  ],
  [
    'does not scan if the user signs out right after an Android app has returned',
    'android',
    ['background', 'active', 'stop', 60],
    [null, TAGS, 'ended'],
  ],
] as const)('%s', (_, os, steps, scans) => {
  jest.useFakeTimers()
  jest.replaceProperty(Platform, 'OS', os)
  mockScans.length = 0
  const listeners = new Set<(state: AppStateStatus) => void>()
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    listeners.add(listener as never)
    return {remove: () => listeners.delete(listener as never)}
  })
  const scan = () => bluetooth.startScan(TAGS, () => {})
  function change(state: AppStateStatus) {
    AppState.currentState = state
    listeners.forEach(listener => listener(state))
  }

  AppState.currentState = 'active'
  const clockOut = deviceLocation.watchInBackground(jest.fn(), jest.fn())
  scan()
  for (const step of steps) {
    if (typeof step === 'number') jest.advanceTimersByTime(step * 1000)
    else if (step === 'scan') scan()
    else if (step === 'stop') bluetooth.stopScan()
    else if (step === 'clock out') clockOut()
    else change(step)
  }
  expect(mockScans).toEqual(scans)
  bluetooth.stopScan()
  clockOut()
  jest.useRealTimers()
})
