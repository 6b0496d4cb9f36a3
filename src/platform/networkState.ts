import {addEventListener, configure, type NetInfoState} from '@react-native-community/netinfo'
import {useSyncExternalStore} from 'react'

import type {NetworkState, NetworkStateModule} from './networkState.types'

const KNOWN_TYPES = ['none', 'wifi', 'cellular', 'ethernet']

function toNetworkState(state: NetInfoState): NetworkState {
  return {
    type: KNOWN_TYPES.includes(state.type) ? (state.type as NetworkState['type']) : 'other',
    cellularGeneration: state.type === 'cellular' ? state.details.cellularGeneration : null,
  }
}

// On iPhones the package would ask an address on the internet all day long whether it answers. Nobody here wants to know.
configure({reachabilityShouldRun: () => false})

// Kept here, for the package's own hook knows nothing yet in each new component.
let current: NetworkState = {type: 'other', cellularGeneration: null}

const subscribe = (onChange: () => void) =>
  addEventListener(state => {
    current = toNetworkState(state)
    onChange()
  })

export const networkState: NetworkStateModule = {
  useNetworkState: () => useSyncExternalStore(subscribe, () => current),
}
