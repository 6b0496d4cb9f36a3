import {act, renderHook} from '@testing-library/react-native'

import {LocationContext} from '@/components/location/LocationContext'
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

it('can ask for the Bluetooth permission again, and shows a location error only after it is given', async () => {
  jest.mocked(bluetooth.requestPermission).mockResolvedValueOnce(false)
  const errorMessage = 'Location Permission Denied.'
  const {result} = renderHook(useBluetoothContext, {
    wrapper: ({children}) => (
      <LocationContext value={{location: null, errorMessage}}>
        <BluetoothProvider>{children}</BluetoothProvider>
      </LocationContext>
    ),
  })
  await act(async () => {})
  expect(result.current.errorMessage).toMatch('does not have permission')
  expect(bluetooth.startScan).not.toHaveBeenCalled()

  await act(async () => result.current.askAgain?.())
  expect(result.current).toMatchObject({errorMessage, askAgain: undefined})
  expect(bluetooth.startScan).toHaveBeenCalledTimes(1)
})
