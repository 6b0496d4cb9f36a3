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

it('does not report "offline" before the phone knows its network state', () => {
  const {result} = renderHook(networkState.useNetworkState)
  expect(result.current.type).toBe('other')
})

// The package reports the state to each new component, and each task of a long list is one.
it('does not redraw a component if the network state has not changed', () => {
  const draw = jest.fn(networkState.useNetworkState)
  renderHook(draw)
  expect(draw).toHaveBeenCalledTimes(1)
})
