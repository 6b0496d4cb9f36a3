export type BluetoothState =
  'PoweredOn' | 'PoweredOff' | 'Unauthorized' | 'Unsupported' | 'Resetting' | 'Unknown'

/** One advertisement of a device nearby. Bytes are Base64 text, services have their long lower-case names. */
export type ScanResult = {
  id: string
  /** How strong it was, in dBm. */
  rssi: number | null
  txPowerLevel?: number | null
  serviceUUIDs?: string[] | null
  serviceData?: Record<string, string> | null
  manufacturerData?: string | null
}

export type Bluetooth = {
  /** Whether the device names others by ids of its own, as iPhones do. Else the id is the address. */
  hidesAddresses: boolean
  /** Asks the user for all that scanning needs, and resolves with whether it may begin. */
  requestPermission(): Promise<boolean>
  /** Tells the state now and at every change. Returns how to stop. */
  watchState(onState: (state: BluetoothState) => void): () => void
  /**
   * Reports every advertisement, those of other services included where the device can't leave them out. Goes on while
   * other apps are in front, but iPhones then report each device once in a scan.
   */
  startScan(serviceUUIDs: string[], onResult: (result: ScanResult) => void): void
  stopScan(): void
  /** Connects to a device for one value. */
  read(deviceId: string, serviceUUID: string, characteristicUUID: string): Promise<string | null>
}
