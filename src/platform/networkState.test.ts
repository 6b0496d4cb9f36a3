import {renderHook} from '@testing-library/react-native'

import {networkState} from './networkState'

// Android reports this state while the app starts.
jest.mock('@react-native-community/netinfo', () => ({
  configure() {},
  addEventListener(listener: (state: object) => void) {
    listener({type: 'unknown'})
    return () => {}
  },
}))

it('takes nobody to be offline before the phone has told', () => {
  const {result} = renderHook(networkState.useNetworkState)
  expect(result.current.type).toBe('other')
})
