import {LocaleSettings} from '@/utils/LocaleSettings'
import {convertFromMetricToImperial, localizeUnit, Units} from '@/utils/units'

/**
 * What the meters of an asset show, as the user reads and types it. The server keeps the odometer in miles; a company
 * that measures in kilometres sees and enters those.
 */

/** Rounded to hundredths. */
export const numberToFixed = (value: number) => Number(value.toFixed(2))

/** What stands before the decimals in the company's numbers. */
function getDecimalSign() {
  try {
    return (1.5).toLocaleString(LocaleSettings.locale())[1] === ',' ? ',' : '.'
  } catch {
    return '.' // the server may know locales that this device doesn't
  }
}

export const writeReading = (value?: number | string | null) =>
  String(value ?? '').replace('.', getDecimalSign())

const ENTRY = /^(\d*)([.,]?)(\d*)$/

/**
 * The whole entry as a number. "12 h" is none, and "1,234" may be one or a thousand, unless the company writes decimals
 * that way. "812,5" is clear to everybody, and some phones have no other sign to offer.
 */
function readNumber(entry: string) {
  const [, whole, sign, decimals] = ENTRY.exec(entry.trim()) ?? []
  if (!whole && !decimals) return undefined
  if (sign && decimals.length === 3 && sign !== getDecimalSign()) return undefined
  return Number(`${whole}.${decimals}`)
}

export const isEmpty = (entry: string) => entry.trim() === ''

/** Nothing entered is fine. */
export const isReadable = (entry: string) => isEmpty(entry) || readNumber(entry) !== undefined

export const describeUnreadable = (entry: string) =>
  isReadable(entry) ? undefined : `Enter a plain number, such as ${writeReading(1234.5)}`

const getDistanceUnit = () => localizeUnit(Units.MILE, 0)

/** "mile" or "kilometer" */
export const getDistanceName = () => getDistanceUnit().longUnit

export function localizeOdometer(miles?: number | null) {
  if (miles == null) return miles
  const {value} = localizeUnit(Units.MILE, miles)
  // The server keeps hundredths of a mile, in which 20000 km are 19999.99.
  const tenths = Number(value.toFixed(1))
  return Math.abs(value - tenths) < 0.009 ? tenths : numberToFixed(value)
}

export function readHours(entry: string) {
  const hours = readNumber(entry)
  return hours === undefined ? null : numberToFixed(hours)
}

export function readMiles(entry: string) {
  const distance = readNumber(entry)
  return distance === undefined
    ? null
    : numberToFixed(convertFromMetricToImperial(getDistanceUnit().unit, distance))
}

/** The readings at the end of the work, as a form holds them. */
export type Readings = {
  hours: string
  odometer: string
  /** Whether the reading is written to the asset, too. */
  updatesHours: boolean
  updatesOdometer: boolean
}

export const areComplete = ({hours, odometer, updatesHours, updatesOdometer}: Readings) =>
  isReadable(hours) &&
  isReadable(odometer) &&
  !(updatesHours && isEmpty(hours)) &&
  !(updatesOdometer && isEmpty(odometer))
