export type NetworkState = {
  /** "unknown" only until the device first reports. */
  type: 'unknown' | 'none' | 'wifi' | 'cellular' | 'ethernet' | 'other'
  cellularGeneration: '2g' | '3g' | '4g' | '5g' | null
}

export type NetworkStateModule = {
  useNetworkState(): NetworkState
}
