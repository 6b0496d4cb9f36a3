export type NetworkState = {
  /** Until the device first reports, too, it is "other": "unknown" counts as offline. */
  type: 'unknown' | 'none' | 'wifi' | 'cellular' | 'ethernet' | 'other'
  cellularGeneration: '2g' | '3g' | '4g' | '5g' | null
}

export type NetworkStateModule = {
  useNetworkState(): NetworkState
}
