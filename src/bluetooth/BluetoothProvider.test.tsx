import {act, renderHook} from '@testing-library/react-native'

import {bluetooth} from '@/platform/bluetooth'

import {BluetoothProvider, useBluetoothContext} from './BluetoothProvider'

jest.mock('@/platform/bluetooth', () => ({
  bluetooth: {
    requestPermission: jest.fn(async () => true),
    watchState: (onState: (state: string) => void) => {
      onState('PoweredOn')
      return () => {}
    },
    startScan: jest.fn(),
    stopScan: () => {},
  },
}))

it('asks anew after a refusal, for the user may have changed the settings', async () => {
  jest.mocked(bluetooth.requestPermission).mockResolvedValueOnce(false)
  const {result} = renderHook(useBluetoothContext, {wrapper: BluetoothProvider})
  await act(async () => {})
  expect(result.current.errorMessage).toMatch('does not have permission')
  expect(bluetooth.startScan).not.toHaveBeenCalled()

  await act(async () => result.current.askAgain?.())
  expect(result.current).toMatchObject({errorMessage: undefined, askAgain: undefined})
  expect(bluetooth.startScan).toHaveBeenCalledTimes(1)
})
