export type NetworkState = {
  /** This is also "other" until the device first reports its network, so that nobody is called offline too early. */
  type: 'none' | 'wifi' | 'cellular' | 'ethernet' | 'other'
  cellularGeneration: '2g' | '3g' | '4g' | '5g' | null
}

export type NetworkStateModule = {
  useNetworkState(): NetworkState
}
