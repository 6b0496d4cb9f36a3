export type NetworkState = {
  /** "other" also until the device first reports: nobody is called offline before. */
  type: 'none' | 'wifi' | 'cellular' | 'ethernet' | 'other'
  cellularGeneration: '2g' | '3g' | '4g' | '5g' | null
}

export type NetworkStateModule = {
  useNetworkState(): NetworkState
}
