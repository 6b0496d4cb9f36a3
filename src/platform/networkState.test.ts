import {renderHook} from '@testing-library/react-native'

import {networkState} from './networkState'

// Like the package, it tells a new listener at once what it knows.
jest.mock('@react-native-community/netinfo', () => ({
  configure() {},
  addEventListener(listener: (state: object) => void) {
    listener({type: 'wifi'})
    return () => {}
  },
}))

it('takes nobody to be offline who opens another screen', () => {
  renderHook(networkState.useNetworkState)
  const seen: string[] = []
  renderHook(() => seen.push(networkState.useNetworkState().type))
  expect(seen).not.toContain('unknown')
})
