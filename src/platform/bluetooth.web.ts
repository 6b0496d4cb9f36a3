import type {Bluetooth, BluetoothState, ScanResult} from './bluetooth.types'
import {hasLocalPlatform, listen} from './localPlatform'

type Heard = ScanResult & {
  /** The values that can be read after connecting to the device, by the UUID of their characteristic. */
  characteristics?: Record<string, string>
}
type Message = {state?: BluetoothState; results?: Heard[]}

let onResult: ((result: ScanResult) => void) | undefined
const nearby = new Map<string, Heard>()

function hear(result: Heard) {
  nearby.set(result.id, result)
  onResult?.(result)
}

/** Browsers don't let a page scan for devices. The local platform sends what a phone would receive. */
export const bluetooth: Bluetooth = {
  hidesAddresses: true,
  requestPermission: async () => true,

  watchState(onState) {
    if (!hasLocalPlatform) onState('Unsupported')
    return listen<Message>('/bluetooth', ({state, results = []}) => {
      if (state) onState(state)
      results.forEach(hear)
    })
  },
  startScan(_, listener) {
    onResult = listener
  },
  stopScan() {
    onResult = undefined
  },
  async read(deviceId, _, characteristicUUID) {
    const value = nearby.get(deviceId)?.characteristics?.[characteristicUUID]
    if (!value) throw new Error('The device could not be connected.')
    return value
  },
}
