import {networkState} from '@/platform/networkState'

/** Returns the network state, and whether the device is offline or has a slow connection. */
export function useNetworkStatus() {
  const state = networkState.useNetworkState()
  const {type, cellularGeneration} = state
  return {
    ...state,
    isOffline: type === 'none',
    isLowConnection: type === 'cellular' && !['4g', '5g'].includes(cellularGeneration ?? ''),
  }
}
