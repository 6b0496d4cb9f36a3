import type {ScanResult} from '@/platform/bluetooth.types'

import {SERVICE_UUIDS, TRACKER_TYPES_ID} from './constants'
import {b64ToBinary, b64ToHex, b64ToText, getServiceUUID} from './conversions'

/** The fields of a message in their order, each with its width in bits. A field may begin in the middle of a byte. */
type Layout = Record<string, number>

const BT20: Layout = {
  messageId: 8,
  lowBatteryFlag: 1,
  configId: 4,
  transmissionId: 13,
  serialNumber: 30,
  cumulativeMachineSeconds: 32,
}
const BT8: Layout = {
  messageId: 8,
  transactionId: 16,
  serialNumber: 32,
  configId: 8,
  lowBatteryFlag: 1,
  cumulativeMachineSeconds: 32,
}
const START: Layout = {messageId: 8, transmissionId: 16, serialNumber: 32, configId: 8}
const BT40: Layout = {
  ...START,
  transactionsPending: 16,
  fuelStatus: 8,
  transactionId: 16,
  pulsesCount: 32,
  fuelUnits: 8,
  fuelType: 8,
}
const BT50: Layout = {
  ...START,
  lowBatteryFlag: 1,
  otherFlags: 7,
  bootCount: 8,
  notSet: 16,
  analogType: 8,
  analogValue: 32,
  cumulativeMachineSeconds: 32,
}
const BT5C: Layout = {
  ...START,
  lowBatteryFlag: 1,
  otherFlags: 7,
  bootCount: 8,
  batteryLevel: 8,
  transmissionPower: 8,
  workSeconds: 32,
  idleSeconds: 32,
  cmsTotal: 32,
}
export const LAYOUTS = {BT20, BT8, BT40, BT50, BT5C}

const toNumber = (bits: string) => parseInt(bits, 2)

/** Returns all fields as whole numbers. If the message is too short, a missing field is NaN. */
export function parseData(bits: string, layout: Layout) {
  const fields: Record<string, number> = {}
  let end = 0
  for (const field in layout) fields[field] = toNumber(bits.slice(end, (end += layout[field])))
  return fields
}

export type Reading = {
  /** Empty, 0 or NaN if the message doesn't contain it. */
  serialNumber: string | number
  /** The message as the platform wants to have it. */
  advertisementData: string
  lowBatteryFlag?: boolean
  cumulativeMachineSeconds?: number
}

/** A kind of tag, and how to read its messages. */
export type Family = {
  name: string
  trackerTypeId: TRACKER_TYPES_ID
  /** Whether only the first message of a tag counts, because the platform wants that one. */
  isFirstMessageKept?: boolean
  /** Returns the part of an advertisement that contains the tag's message. */
  findMessage(result: ScanResult, serviceUUID: string): string | null | undefined
  read(message: string): Reading
}

const inServiceData: Family['findMessage'] = ({serviceData}, serviceUUID) => serviceData?.[serviceUUID]

const PUSH_BEACON = 6
const TRACKER = 1

function oemdd(name: string, layoutOf: (messageId: number) => Layout, hasMachineHours = false): Family {
  return {
    name,
    trackerTypeId: TRACKER_TYPES_ID.OEMDD,
    findMessage: inServiceData,
    read(message) {
      const bits = b64ToBinary(message)
      const fields = parseData(bits, layoutOf(toNumber(bits.slice(0, 8))))
      return {
        serialNumber: fields.serialNumber,
        advertisementData: bits,
        lowBatteryFlag: fields.lowBatteryFlag === 1,
        cumulativeMachineSeconds: hasMachineHours ? fields.cumulativeMachineSeconds : undefined,
      }
    },
  }
}

/** The kinds of tags, by the id of their first message. The first two kinds may later send each other's messages. */
const OEMDD: Record<number, Family> = {
  [TRACKER]: oemdd('OEMDD BT 20 Tracker', id => (id === PUSH_BEACON ? BT8 : BT20), true),
  [PUSH_BEACON]: oemdd('OEMDD BT 8 Push Beacon', id => (id === TRACKER ? BT20 : BT8), true),
  3: oemdd('OEMDD BT 5C', () => BT5C),
  4: oemdd('OEMDD BT Fuel Pump Tracker', () => BT40),
  7: oemdd('OEMDD BT Fuel/Analog Tracker', () => BT50),
}
const OEMDD_LEGACY = oemdd('OEMDD BT 20 Tracker', () => BT20, true)

function milwaukee(name: string): Family {
  return {
    name,
    trackerTypeId: TRACKER_TYPES_ID.MILWAUKEE,
    findMessage: ({manufacturerData}) => manufacturerData,
    read(message) {
      const hex = b64ToHex(message)
      return {serialNumber: hex.slice(4, 14), advertisementData: hex}
    },
  }
}
const MILWAUKEE = milwaukee('MILWAUKEE BT TOOL')
const MILWAUKEE_ONE_KEY = milwaukee('MILWAUKEE ONE KEY')

/** A kind of tag whose messages don't contain a serial number. */
const beacon = (name: string): Family => ({
  name,
  trackerTypeId: TRACKER_TYPES_ID.WGX_IBEACON,
  isFirstMessageKept: true,
  findMessage: inServiceData,
  read: message => ({serialNumber: '', advertisementData: b64ToText(message)}),
})
const WGX = beacon('WGX iBeacon')
const UNKNOWN = beacon('')

/** Returns the kind of a tag, or undefined if the device isn't one of the platform's tags. */
export function findFamily(result: ScanResult): Family | undefined {
  const serviceUUID = getServiceUUID(result)
  switch (serviceUUID) {
    case SERVICE_UUIDS.WGX_IBEACON:
      return WGX
    case SERVICE_UUIDS.MILWAUKEE:
      return MILWAUKEE
    case SERVICE_UUIDS.MILWAUKEE_16_BIT:
      return MILWAUKEE_ONE_KEY
    case SERVICE_UUIDS.OEMDD_LEGACY:
      return result.serviceData ? OEMDD_LEGACY : undefined
    case SERVICE_UUIDS.OEMDD_GENERIC: {
      if (!result.serviceData) return undefined
      const message = result.serviceData[serviceUUID]
      return (message && OEMDD[atob(message).charCodeAt(0)]) || UNKNOWN
    }
  }
}
