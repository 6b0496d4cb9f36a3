import * as Location from 'expo-location'
import {PermissionsAndroid, Platform} from 'react-native'

import {bluetooth} from './bluetooth'
import {deviceLocation} from './location'

jest.mock('react-native-ble-plx', () => ({ScanMode: {}}))
jest.mock('expo-task-manager', () => ({defineTask: jest.fn()}))
jest.mock('expo-location', () => ({
  Accuracy: {},
  getForegroundPermissionsAsync: jest.fn(async () => ({granted: false})),
  requestForegroundPermissionsAsync: jest.fn(),
}))

const {GRANTED, DENIED} = PermissionsAndroid.RESULTS

it.each([
  ['Android 12', 31, GRANTED, true],
  ['Android 12, denied', 31, DENIED, false],
  ['Android 11', 30, GRANTED, true],
  ['Android 11, denied', 30, DENIED, false],
])(
  'asks on %s, once the question about the position is answered',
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
