import type {ScanResult} from '@/platform/bluetooth.types'

import {getServiceUUID} from './conversions'
import {findFamily, type Family, type Reading} from './families'

const NOTHING_READ: Reading = {serialNumber: '', advertisementData: ''}

/**
 * A tag nearby, as it was last heard. Tags repeat their messages all the time, so a message is decoded only when its
 * values are needed.
 */
export class BleDevice {
  readonly id: string
  readonly serviceUUID: string
  readonly name: string
  readonly trackerTypeId: number
  /** In dBm. */
  rssi = 0
  txPowerLevel = 0
  lastSeen = 0
  /** When the tag was last reported to the platform. Infinity if it must not be reported again. */
  advertisementLastSent?: number

  private message?: string
  private reading?: Reading
  private knownSerial?: string

  constructor(
    result: ScanResult,
    private readonly family: Family,
  ) {
    this.id = result.id
    this.serviceUUID = getServiceUUID(result)
    this.name = family.name
    this.trackerTypeId = family.trackerTypeId
    this.update(result)
  }

  update(result: ScanResult) {
    this.rssi = result.rssi ?? 0
    this.txPowerLevel = result.txPowerLevel ?? 0
    this.lastSeen = Date.now()
    if (this.message && this.family.isFirstMessageKept) return
    // Some advertisements contain no message. Then the last message still counts.
    const message = this.family.findMessage(result, this.serviceUUID)
    if (!message || message === this.message) return
    this.message = message
    this.reading = undefined
  }

  /** Sets the serial number of a tag that doesn't send it in its messages. */
  updateSerial(serialNumber: string) {
    this.knownSerial = serialNumber
  }

  private read() {
    return (this.reading ??= this.message ? this.family.read(this.message) : NOTHING_READ)
  }

  get serialNumber() {
    return this.knownSerial ?? this.read().serialNumber
  }
  get advertisementData() {
    return this.read().advertisementData
  }
  get lowBatteryFlag() {
    return this.read().lowBatteryFlag ?? false
  }
  get cumulativeMachineSeconds() {
    return this.read().cumulativeMachineSeconds
  }
}

/** Makes the record of a tag nearby. Returns undefined if the device isn't one of the platform's tags. */
export function createCVBleDevice(result: ScanResult) {
  const family = findFamily(result)
  return family && new BleDevice(result, family)
}
