import type {AssetRecord, TrackerRecord} from '@/api-types/assets'
import type {ScanResult} from '@/platform/bluetooth.types'

import {CORVANE, HUDSON} from './companies'
import {table} from './table'

/** One tag of each kind, and other Bluetooth devices that are found in a yard. The messages are hexadecimal. */
const TAGS = table<'about' | 'service' | 'message' | 'maker' | 'rssi' | 'serial' | 'type' | 'company'>(`
  about               | service | message                                          | maker                            | rssi | serial            | type | company
  BT 20               | fdf4    | 019000C000013100000384                           |                                  | -58  | OEMDD-BT-NODE-305 | 22   | ${CORVANE}
  BT 8, push beacon   | fdf4    | 06000700000132028000 01C200                      |                                  | -64  | OEMDD-BT-NODE-306 | 22   | ${CORVANE}
  BT 20, older        | c50b    | 011000C000013300001C20                           |                                  | -67  | OEMDD-BT-NODE-307 | 22   | ${CORVANE}
  BT 40, fuel pump    | fdf4    | 0400010000013402000001000500000064 0102          |                                  | -72  | OEMDD-BT-NODE-308 | 22   | ${CORVANE}
  BT 50, fuel, analog | fdf4    | 070001000001350200050000010000000A00000E10       |                                  | -75  | OEMDD-BT-NODE-309 | 22   | ${CORVANE}
  BT 5C, empty        | fdf4    | 0300010000013602800564040000 0E100000000000000E10 |                                 | -79  | OEMDD-BT-NODE-310 | 22   | ${CORVANE}
  iBeacon             | 356e    | 574758010203040506                               |                                  | -80  | 665544332211      | 24   | ${CORVANE}
  tool                | a3e6    |                                                  | 016500200963125B                 | -83  | 0020096312        | 35   | ${CORVANE}
  tool with ONE-KEY   | fdf5    |                                                  | 65010100000249700080000005010557 | -92  | 0100000249        | 35   | ${CORVANE}
  of another company  | fdf4    | 019000C000019100000384                           |                                  | -85  | OEMDD-BT-NODE-401 | 22   | ${HUDSON}
  sold, not known     | fdf4    | 019000C000019200000384                           |                                  | -86  | OEMDD-BT-NODE-402 | 22   |
  unknown message     | fdf4    | 02000000                                         |                                  | -70  |                   |      |
  a headset           | 180f    | 64                                               |                                  | -40  |                   |      |
`)

const LONG_NAMES: Record<string, string> = {
  c50b: 'c50b6bb7-7522-4df1-bbca-15710668df5f',
  a3e6: 'a3e68a83-4c4d-4778-bd0a-829fb434a7a1',
}
const nameOf = (short: string) => LONG_NAMES[short] ?? `0000${short}-0000-1000-8000-00805f9b34fb`

const toBase64 = (hex: string) => Buffer.from(hex.replaceAll(' ', ''), 'hex').toString('base64')

/** The iBeacon returns its address when the app reads this characteristic. The last byte comes first. */
const SYSTEM_ID = {[nameOf('2a23')]: toBase64('1122334455667788')}

export type Tag = {
  advertisement: ScanResult & {characteristics?: Record<string, string>}
  /** The platform's record of this tag. Missing if the platform doesn't know the tag. */
  tracker?: TrackerRecord & {tracker_type_id: number; company_id: number}
}

/** Creates the tags near the phone. Tags of the first company are attached to its machines. */
export function createBluetoothTags(assets: Iterable<AssetRecord & {company_id: number}>): Tag[] {
  const tagged = [...assets].filter(
    ({company_id, asset_tags}) => company_id === CORVANE && asset_tags?.length,
  )
  return TAGS.map(({service, message, maker, rssi, serial, type, company}, index) => {
    const {asset_id, custom_name} = tagged[index] ?? {}
    return {
      advertisement: {
        id: `0BB1E7A6-0000-4000-8000-0000000000${10 + index}`,
        rssi: Number(rssi),
        txPowerLevel: null,
        serviceUUIDs: [nameOf(service)],
        serviceData: message ? {[nameOf(service)]: toBase64(message)} : null,
        manufacturerData: maker ? toBase64(maker) : null,
        characteristics: service === '356e' ? SYSTEM_ID : undefined,
      },
      tracker: company
        ? {
            tracker_id: 305_000 + index,
            device_serial: serial,
            tracker_type_id: Number(type),
            company_id: Number(company),
            asset: asset_id && Number(company) === CORVANE ? {asset_id, custom_name} : null,
          }
        : undefined,
    }
  })
}
