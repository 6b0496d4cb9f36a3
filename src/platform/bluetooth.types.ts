export type BluetoothState =
  'PoweredOn' | 'PoweredOff' | 'Unauthorized' | 'Unsupported' | 'Resetting' | 'Unknown'

/** One advertisement of a device nearby. Bytes are written as Base64, services as long lower-case UUIDs. */
export type ScanResult = {
  id: string
  /** The strength of the signal in dBm. */
  rssi: number | null
  txPowerLevel?: number | null
  serviceUUIDs?: string[] | null
  serviceData?: Record<string, string> | null
  manufacturerData?: string | null
}

export type Bluetooth = {
  /** Whether `id` is an id that this device has made up, as on iPhones. Otherwise `id` is the Bluetooth address. */
  hidesAddresses: boolean
  /** Asks the user for all permissions that scanning needs. Resolves with whether the app may scan. */
  requestPermission(): Promise<boolean>
  /** Calls `onState` now and after every change. Returns a function that stops this. */
  watchState(onState: (state: BluetoothState) => void): () => void
  /**
   * Reports every advertisement of these services. Some devices can't filter and also report other services. The scan
   * goes on while the app is in the background, but iPhones then report each device only once per scan, and Android
   * scans there only while the position is watched in the background, too.
   */
  startScan(serviceUUIDs: string[], onResult: (result: ScanResult) => void): void
  stopScan(): void
  /** Connects to a device, reads one value and disconnects. */
  read(deviceId: string, serviceUUID: string, characteristicUUID: string): Promise<string | null>
}
