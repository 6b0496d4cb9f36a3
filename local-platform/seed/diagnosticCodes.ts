import type {AssetStatusRecord, DiagnosticCodeRecord} from '@/api-types/assets'

import type {Asset} from './assets'
import {createRandom, hoursAgo} from './random'
import {table} from './table'

/** Faults that engines report. The last two use the codes of road vehicles (OBD). */
const FAULTS = table<'parameter' | 'name' | 'mode' | 'failure'>(`
  parameter | name                               | mode | failure
  100       | Engine Oil Pressure                | 1    | Data Valid But Below Normal Range, Most Severe
  110       | Engine Coolant Temperature         | 0    | Data Valid But Above Normal Range, Most Severe
  111       | Engine Coolant Level               | 18   | Data Valid But Below Normal Range, Moderate
  168       | Battery Potential                  | 4    | Voltage Below Normal, Or Shorted To Low Source
  190       | Engine Speed                       | 2    | Data Erratic, Intermittent Or Incorrect
  3251      | Particulate Filter Pressure        | 15   | Data Valid But Above Normal Range, Least Severe
  1761      | Diesel Exhaust Fluid Tank Level    | 17   | Data Valid But Below Normal Range, Least Severe
  P0420     | Catalyst System Efficiency Too Low |      |
  P0171     | System Too Lean                    |      |
`)

function createCode(asset_id: number, place: number, isCleared: boolean): DiagnosticCodeRecord {
  const random = createRandom(asset_id * 100 + place)
  const {parameter, name, mode, failure} = FAULTS[(asset_id + place * 4) % FAULTS.length]
  const reported = random.between(1, 12) + place * 31 + (isCleared ? 900 : 0)
  const isRoadCode = parameter.startsWith('P')
  return {
    tracking_diagnostic_codes_id: asset_id * 100 + place + (isCleared ? 50 : 0),
    asset_id,
    code: isRoadCode ? parameter : `SPN ${parameter} FMI ${mode}`,
    cleared: isCleared ? hoursAgo(reported - 8) : null,
    level: random.between(1, 3),
    module_identifier: random.between(0, 3),
    failure_mode_identifier: isRoadCode
      ? null
      : {failure_mode_identifier: Number(mode), description: failure},
    suspect_parameter_number: isRoadCode
      ? null
      : {suspect_parameter_number: Number(parameter), description: name},
    obd_dtc_code: isRoadCode ? {obd_dtc_code: Number(parameter.slice(1)), description: name} : null,
    report_timestamp: hoursAgo(reported),
    last_seen: hoursAgo(reported - 0.5),
    vendor_timestamp: hoursAgo(reported),
  }
}

/** Returns a machine's codes, the newest first. One in eight machines with a tracker and an hour meter has some. */
export function diagnosticCodesOf({asset_id, tracker_id}: Asset, {hours}: AssetStatusRecord) {
  const random = createRandom(asset_id)
  if (!tracker_id || !hours || !random.chance(0.125)) return []
  const create = (count: number, isCleared: boolean) =>
    Array.from({length: count}, (_, place) => createCode(asset_id, place, isCleared))
  return [...create(random.between(1, 24), false), ...create(random.between(0, 12), true)]
}
