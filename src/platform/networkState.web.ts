import {useSyncExternalStore} from 'react'

import type {NetworkState, NetworkStateModule} from './networkState.types'

/** What the browser knows about its connection. Only browsers on phones know its type. */
type Connection = EventTarget & {type?: string; effectiveType?: string}
const connection = (navigator as Navigator & {connection?: Connection}).connection

const KNOWN_TYPES = ['wifi', 'cellular', 'ethernet', 'other']

let current: NetworkState = {type: 'other', cellularGeneration: null}

/** Returns the network state. React needs the same object until something changes. */
function read(): NetworkState {
  const online = KNOWN_TYPES.includes(connection?.type ?? '') ? connection?.type : 'other'
  const type = (navigator.onLine ? online : 'none') as NetworkState['type']
  const generation = type === 'cellular' ? connection?.effectiveType?.replace('slow-', '') : undefined
  const cellularGeneration = (generation ?? null) as NetworkState['cellularGeneration']
  if (type !== current.type || cellularGeneration !== current.cellularGeneration)
    current = {type, cellularGeneration}
  return current
}

function subscribe(onChange: () => void) {
  window.addEventListener('online', onChange)
  window.addEventListener('offline', onChange)
  connection?.addEventListener('change', onChange)
  return () => {
    window.removeEventListener('online', onChange)
    window.removeEventListener('offline', onChange)
    connection?.removeEventListener('change', onChange)
  }
}

export const networkState: NetworkStateModule = {
  useNetworkState: () => useSyncExternalStore(subscribe, read),
}
