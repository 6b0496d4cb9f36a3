import type {Bluetooth, BluetoothState, ScanResult} from '@/platform/bluetooth.types'
import {limitConcurrency} from '@/platform/limitConcurrency'
import type {Fix} from '@/platform/location.types'

import {type BleDevice, createCVBleDevice} from './BleDevice'
import {SERVICE_UUIDS} from './constants'
import {b64ToHex, hexToMac, parseSerialNumber} from './conversions'
import {type BleAdvertisementPayload, generatePayload, type Position} from './payload'

const UPLOAD_EVERY_MS = 300_000
// If a scan runs for long, phones hear less and less. So it starts again at this interval.
const SCAN_ANEW_EVERY_MS = 300_000
// In a pocket, an iPhone reports each tag only once per scan, and Android stops timers. But positions still arrive
// every minute, so each position may start a new scan.
const SCAN_ANEW_WITH_POSITION_AFTER_MS = 45_000
const POSITION_HOLDS_FOR_MS = 300_000
// Users can let an iPhone tell only roughly where it is. With such a position, machines nearby would appear miles away.
const POSITION_IS_ROUGH_FROM_M = 1000
// The reports from a yard full of tags must not delay the user's own requests.
const MOST_AT_ONCE = 2

/** The Bluetooth service and the value from which a device's address can be read. */
const DEVICE_INFORMATION = '0000180a-0000-1000-8000-00805f9b34fb'
const SYSTEM_ID = '00002a23-0000-1000-8000-00805f9b34fb'

export const PROBLEMS: Partial<Record<BluetoothState, string>> = {
  PoweredOff: 'Bluetooth is turned off. Please enable Bluetooth on your device.',
  Unauthorized: 'Ambrel does not have permission to use Bluetooth on your device.',
  Unsupported:
    'Bluetooth is not supported on your device. Please use this feature on a device that supports Bluetooth.',
}

type Send = (serial: string, payload: BleAdvertisementPayload) => Promise<void>
type Listener = (device: BleDevice) => void

export type BluetoothService = ReturnType<typeof createBluetoothService>

/**
 * Makes the phone a gateway for tracker tags: it reports to the platform which tags are nearby, and where that is. Each
 * tag is reported at most once in five minutes, however often it is heard.
 */
export function createBluetoothService(central: Bluetooth, send: Send) {
  let devices = new Map<string, BleDevice>()
  let onDeviceDiscovered: Listener | undefined
  let position: Position | undefined
  let positionFoundAt = 0
  let sending = new Set<BleDevice>()
  /** Tags that wait for their turn, and where they were heard. An iPhone in a pocket reports them only once. */
  let waiting = new Map<BleDevice, Position | undefined>()
  let endScanning = () => {}
  let onPosition = () => {}
  // A phone can't connect to all devices in a yard at once: most connections would time out.
  const inTurn = limitConcurrency(3)

  const isDue = ({lastSeen, advertisementLastSent}: BleDevice) =>
    (!advertisementLastSent || lastSeen - advertisementLastSent > UPLOAD_EVERY_MS) &&
    lastSeen - positionFoundAt < POSITION_HOLDS_FOR_MS

  function sendIfDue(device: BleDevice, place = position) {
    if (!isDue(device) || !device.serialNumber) return
    if (sending.size >= MOST_AT_ONCE) return void waiting.set(device, place)
    device.advertisementLastSent = device.lastSeen
    const serial = parseSerialNumber(device.serialNumber, device.trackerTypeId)
    const underway = sending.add(device)
    send(serial, generatePayload(device, place))
      .catch(() => {
        // The platform doesn't know this tag. It isn't reported again until the devices are reset.
        device.advertisementLastSent = Infinity
      })
      .finally(() => {
        underway.delete(device)
        if (underway === sending) sendNext()
      })
  }

  function sendNext() {
    for (const [device, place] of waiting) {
      if (sending.size >= MOST_AT_ONCE) return
      waiting.delete(device)
      sendIfDue(device, place)
    }
  }

  async function findAddress(device: BleDevice) {
    if (!central.hidesAddresses) return device.updateSerial(device.id)
    const systemId = await inTurn(async () => {
      const isWanted = devices.get(device.id) === device
      return isWanted ? central.read(device.id, DEVICE_INFORMATION, SYSTEM_ID) : null
    }).catch(() => null)
    if (!systemId) return
    device.updateSerial(hexToMac(b64ToHex(systemId)).toUpperCase())
    if (devices.get(device.id) === device) sendIfDue(device)
  }

  function discover(result: ScanResult) {
    const device = createCVBleDevice(result)
    if (!device) return undefined
    devices.set(device.id, device)
    if (device.serviceUUID === SERVICE_UUIDS.WGX_IBEACON) void findAddress(device)
    onDeviceDiscovered?.(device)
    return device
  }

  function handleDevice(result: ScanResult) {
    const known = devices.get(result.id)
    known?.update(result)
    const device = known ?? discover(result)
    if (device) sendIfDue(device)
  }

  /** Forgets all devices, so that each counts as new when it is heard again. */
  function resetDevices() {
    devices = new Map()
    waiting = new Map()
  }

  return {
    /** Scans whenever Bluetooth is on. `onProblem` gets the reason if it can't, and undefined when it can again. */
    startScanning(onProblem: (problem?: string) => void) {
      let isOn = false
      let begunAt = 0
      const scan = () => {
        begunAt = Date.now()
        central.startScan(Object.values(SERVICE_UUIDS), handleDevice)
      }
      onPosition = () => {
        if (isOn && Date.now() - begunAt >= SCAN_ANEW_WITH_POSITION_AFTER_MS) scan()
      }
      const endWatch = central.watchState(state => {
        if (isOn) central.stopScan()
        isOn = state === 'PoweredOn'
        if (isOn) scan()
        onProblem(PROBLEMS[state])
      })
      const timer = setInterval(() => isOn && scan(), SCAN_ANEW_EVERY_MS)
      endScanning = () => {
        onPosition = () => {}
        clearInterval(timer)
        endWatch()
        central.stopScan()
      }
    },

    /** Stops scanning and forgets all devices, because the next user may work for another company. */
    stopScanning() {
      endScanning()
      endScanning = () => {}
      sending = new Set()
      resetDevices()
    },

    setCurrentLocation({coords: {latitude, longitude, accuracy}, timestamp}: Fix) {
      if ((accuracy ?? 0) < POSITION_IS_ROUGH_FROM_M) {
        position = {latitude, longitude}
        positionFoundAt = Date.parse(timestamp)
      }
      onPosition()
    },

    /** Sets the only listener. It is called once for each device. */
    setOnDeviceDiscovered(listener?: Listener) {
      onDeviceDiscovered = listener
    },

    handleDevice,
    resetDevices,
  }
}
