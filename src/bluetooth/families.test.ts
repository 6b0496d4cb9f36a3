import type {ScanResult} from '@/platform/bluetooth.types'

import {createCVBleDevice} from './BleDevice'
import {SERVICE_UUIDS} from './constants'
import {b64ToBinary, b64ToHex, getConnectionStrength, hexToMac, parseSerialNumber} from './conversions'
import {LAYOUTS, parseData} from './families'

const {OEMDD_GENERIC, OEMDD_LEGACY, MILWAUKEE, MILWAUKEE_16_BIT, WGX_IBEACON} = SERVICE_UUIDS

const toBase64 = (hex: string) => Buffer.from(hex.replaceAll(' ', ''), 'hex').toString('base64')
const heard = (service: string, message: string): ScanResult => ({
  id: 'tag',
  rssi: -70,
  serviceData: {[service]: toBase64(message)},
})

const BT20 = '01 90 00 C0 00 01 31 00 00 03 84'
const BT8 = '06 00 07 00 00 01 31 02 80 00 01 C2 00'

it.each([
  [
    'BT20',
    BT20,
    {
      messageId: 1,
      lowBatteryFlag: 1,
      configId: 2,
      transmissionId: 3,
      serialNumber: 305,
      cumulativeMachineSeconds: 900,
    },
  ],
  [
    'BT8',
    BT8,
    {transactionId: 7, serialNumber: 305, configId: 2, lowBatteryFlag: 1, cumulativeMachineSeconds: 900},
  ],
  [
    'BT40',
    '04 0003 FFFFFFFF 02 0004 05 0006 00000007 08 09',
    {serialNumber: 0xffffffff, fuelStatus: 5, transactionId: 6, pulsesCount: 7, fuelUnits: 8, fuelType: 9},
  ],
  [
    'BT50',
    '07 0003 00000131 02 7F 04 0000 05 00000006 00000007',
    {lowBatteryFlag: 0, bootCount: 4, analogValue: 6},
  ],
  [
    'BT5C',
    '03 0003 00000131 02 80 04 64 05 00000006 00000007 00000008',
    {lowBatteryFlag: 1, batteryLevel: 100, cmsTotal: 8},
  ],
] as const)('reads the fields of a %s message', (layout, message, fields) => {
  expect(parseData(b64ToBinary(toBase64(message)), LAYOUTS[layout])).toMatchObject(fields)
})

it.each([
  ['a tracker', OEMDD_GENERIC, BT20, 'OEMDD BT 20 Tracker', 305, true, 900],
  ['a push beacon', OEMDD_GENERIC, BT8, 'OEMDD BT 8 Push Beacon', 305, true, 900],
  [
    'an older tracker with any first byte',
    OEMDD_LEGACY,
    `06${BT20.slice(2)}`,
    'OEMDD BT 20 Tracker',
    305,
    true,
    900,
  ],
  ['a fuel pump', OEMDD_GENERIC, '04 0001 00000134 02', 'OEMDD BT Fuel Pump Tracker', 308, false, undefined],
  [
    'a fuel sensor',
    OEMDD_GENERIC,
    '07 0001 00000135 02 80',
    'OEMDD BT Fuel/Analog Tracker',
    309,
    true,
    undefined,
  ],
  ['no device in an unknown message', OEMDD_GENERIC, `02${BT20.slice(2)}`, '', '', false, undefined],
  ['a tracker in a cut-off message', OEMDD_GENERIC, '01 90', 'OEMDD BT 20 Tracker', NaN, true, NaN],
])('recognizes %s', (_, service, message, name, serialNumber, lowBatteryFlag, cumulativeMachineSeconds) => {
  expect(createCVBleDevice(heard(service, message))).toMatchObject({
    name,
    serialNumber,
    lowBatteryFlag,
    cumulativeMachineSeconds,
  })
})

it.each([
  [MILWAUKEE, 'AWUAIAljEls=', '0020096312'],
  [MILWAUKEE_16_BIT, 'ZQEBAAACSXAAgAAABQEFVw==', '0100000249'],
])('reads the serial number of a tool with the service %s', (service, manufacturerData, serialNumber) => {
  expect(createCVBleDevice({id: 'tool', rssi: -70, serviceUUIDs: [service], manufacturerData})).toMatchObject(
    {
      serialNumber,
      advertisementData: b64ToHex(manufacturerData),
    },
  )
})

it('reads the second message of a tracker, and keeps it if a later scan contains none', () => {
  const device = createCVBleDevice(heard(OEMDD_GENERIC, BT20))!
  expect(device.advertisementData).toHaveLength(88)
  device.update(heard(OEMDD_GENERIC, BT8))
  device.update({id: 'tag', rssi: -50})
  expect(device).toMatchObject({serialNumber: 305, rssi: -50, cumulativeMachineSeconds: 900})
  expect(device.advertisementData).toHaveLength(104)
})

it('keeps the first message of an iBeacon', () => {
  const device = createCVBleDevice(heard(WGX_IBEACON, '61 62'))!
  device.update({...heard(WGX_IBEACON, '63'), rssi: -50})
  expect(device).toMatchObject({advertisementData: 'ab', rssi: -50, name: 'WGX iBeacon', trackerTypeId: 24})
})

it.each([
  ['a headset', {serviceUUIDs: ['0000180f-0000-1000-8000-00805f9b34fb']}],
  ['a tracker without data', {serviceUUIDs: [OEMDD_GENERIC]}],
  ['a device without a service', {serviceUUIDs: [], serviceData: null}],
])('ignores %s', (_, result) => {
  expect(createCVBleDevice({id: 'other', rssi: -70, ...result})).toBeUndefined()
})

it.each([
  [305, 22, 'OEMDD-BT-NODE-305'],
  ['AA:BB:CC:DD:EE:FF', 24, 'aabbccddeeff'],
  ['0a1b-2c', 35, '0A1B2C'],
])('formats the serial number %s of tracker type %i as %s', (serial, type, written) => {
  expect(parseSerialNumber(serial, type)).toBe(written)
})

it('reverses the bytes of a MAC address', () => {
  expect(hexToMac('0123456789abcdef')).toBe('ab:89:67:45:23:01')
})

it.each([
  [-95, -90],
  [-90, -90],
  [-85, -80],
  [-70, -70],
  [-61, -60],
  [-59, 0],
  [3, undefined],
])('rates a signal of %i dBm as level %s', (rssi, grade) => expect(getConnectionStrength(rssi)).toBe(grade))
