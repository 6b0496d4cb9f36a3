import type {ScanResult} from '@/platform/bluetooth.types'

import {RSSI_THRESHOLDS, TRACKER_TYPES_ID} from './constants'

function writeBytes(base: number, width: number) {
  const written = Array.from({length: 256}, (_, byte) => byte.toString(base).padStart(width, '0'))
  return (base64: string) => {
    const bytes = atob(base64)
    let text = ''
    for (let i = 0; i < bytes.length; i++) text += written[bytes.charCodeAt(i)]
    return text
  }
}

/** Returns a text of zeros and ones, with the highest bit of each byte first. */
export const b64ToBinary = writeBytes(2, 8)
export const b64ToHex = writeBytes(16, 2)
export const b64ToText = (base64: string) =>
  new TextDecoder().decode(Uint8Array.from(atob(base64), character => character.charCodeAt(0)))

/** Returns a device's address. The device sends its six bytes in reverse order. */
export const hexToMac = (hex: string) => (hex.slice(0, 12).match(/../g) ?? []).reverse().join(':')

// From the weakest to the strongest.
const THRESHOLDS = Object.values(RSSI_THRESHOLDS).filter(value => typeof value === 'number')

/** Returns the grade of a signal, or undefined if the value is impossible. */
export const getConnectionStrength = (rssi: number) => THRESHOLDS.find(threshold => rssi <= threshold)

/** Returns the Bluetooth service that tells what kind of tag a device is. */
export const getServiceUUID = ({serviceUUIDs, serviceData}: ScanResult) =>
  serviceUUIDs?.[0] ?? Object.keys(serviceData ?? {})[0] ?? ''

/** Returns the serial number as the platform writes it. */
export function parseSerialNumber(serial: string | number, trackerTypeId: TRACKER_TYPES_ID) {
  const plain = String(serial)
    .replace(/[^a-z\d]/gi, '')
    .toLowerCase()
  if (trackerTypeId === TRACKER_TYPES_ID.OEMDD) return `OEMDD-BT-NODE-${plain}`
  return trackerTypeId === TRACKER_TYPES_ID.MILWAUKEE ? plain.toUpperCase() : plain
}
