import type {BleDevice} from './BleDevice'
import {TRACKER_TYPES_ID} from './constants'

export type Position = {latitude: number; longitude: number}

/** Returns what the platform is told about a tag. */
export const generatePayload = (device: BleDevice, position?: Position) => ({
  is_low_battery: device.lowBatteryFlag,
  signal_power: device.txPowerLevel,
  last_seen: new Date(device.lastSeen).toISOString(),
  rssi: device.rssi,
  latitude: position?.latitude,
  longitude: position?.longitude,
  raw_payload: device.advertisementData,
  is_milwaukee: device.trackerTypeId === TRACKER_TYPES_ID.MILWAUKEE,
})

export type BleAdvertisementPayload = ReturnType<typeof generatePayload>
