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

// Otherwise the package on iPhones would call an internet address all day long, to see whether it answers.
configure({reachabilityShouldRun: () => false})

// Keep the state here, because the package's own hook does not know it at first in each new component.
let current: NetworkState = {type: 'other', cellularGeneration: null}

/** Stores the new state. React needs the same object until something changes. */
function take({type, cellularGeneration}: NetworkState) {
  if (type !== current.type || cellularGeneration !== current.cellularGeneration)
    current = {type, cellularGeneration}
}

const subscribe = (onChange: () => void) =>
  addEventListener(state => {
    take(toNetworkState(state))
    onChange()
  })

export const networkState: NetworkStateModule = {
  useNetworkState: () => useSyncExternalStore(subscribe, () => current),
}
