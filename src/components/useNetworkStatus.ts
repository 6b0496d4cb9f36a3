import {networkState} from '@/platform/networkState'

/** The network state, and what it means for the user. */
export function useNetworkStatus() {
  const state = networkState.useNetworkState()
  const {type, cellularGeneration} = state
  return {
    ...state,
    isOffline: type === 'none',
    isLowConnection: type === 'cellular' && !['4g', '5g'].includes(cellularGeneration ?? ''),
  }
}
