import {useSyncExternalStore} from 'react'

import type {NetworkState, NetworkStateModule} from './networkState.types'

// A browser knows whether it is online, hardly ever how: Wi-Fi stands for every connection.
const ONLINE: NetworkState = {type: 'wifi', cellularGeneration: null}
const OFFLINE: NetworkState = {type: 'none', cellularGeneration: null}

const read = () => (navigator.onLine ? ONLINE : OFFLINE)

function subscribe(onChange: () => void) {
  window.addEventListener('online', onChange)
  window.addEventListener('offline', onChange)
  return () => {
    window.removeEventListener('online', onChange)
    window.removeEventListener('offline', onChange)
  }
}

export const networkState: NetworkStateModule = {
  useNetworkState: () => useSyncExternalStore(subscribe, read),
  getNetworkState: async () => read(),
}
