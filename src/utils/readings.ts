import {LocaleSettings} from '@/utils/LocaleSettings'
import {convertFromMetricToImperial, localizeUnit, Units} from '@/utils/units'

/**
 * These functions read and write the meter readings of an asset. The server stores the odometer in miles. A company
 * that measures in kilometres sees and enters kilometres.
 */

/** Rounds to hundredths. */
export const numberToFixed = (value: number) => Number(value.toFixed(2))

/** Returns the sign before the decimals in the company's numbers. */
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
 * Reads an entry as a number. Returns undefined for "12 h". "1,234" may mean 1.234 or 1234, so it only counts if "," is
 * the company's decimal sign. "812,5" is always clear, and some phones offer no other sign than the comma.
 */
function readNumber(entry: string) {
  const [, whole, sign, decimals] = ENTRY.exec(entry.trim()) ?? []
  if (!whole && !decimals) return undefined
  if (sign && decimals.length === 3 && sign !== getDecimalSign()) return undefined
  return Number(`${whole}.${decimals}`)
}

export const isEmpty = (entry: string) => entry.trim() === ''

/** Whether the entry is a number or empty. */
export const isReadable = (entry: string) => isEmpty(entry) || readNumber(entry) !== undefined

export const describeUnreadable = (entry: string) =>
  isReadable(entry) ? undefined : `Enter a plain number, such as ${writeReading(1234.5)}`

const getDistanceUnit = () => localizeUnit(Units.MILE, 0)

/** "mile" or "kilometer" */
export const getDistanceName = () => getDistanceUnit().longUnit

export function localizeOdometer(miles?: number | null) {
  if (miles == null) return miles
  const {unit, value} = localizeUnit(Units.MILE, miles)
  if (unit === Units.MILE) return numberToFixed(value)
  // The server stores hundredths of a mile, so 20000 km come back as 19999.99 km.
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
  /** Whether the hours are written to the asset, too. */
  updatesHours: boolean
  /** Whether the odometer is written to the asset, too. */
  updatesOdometer: boolean
}

export const areComplete = ({hours, odometer, updatesHours, updatesOdometer}: Readings) =>
  isReadable(hours) &&
  isReadable(odometer) &&
  !(updatesHours && isEmpty(hours)) &&
  !(updatesOdometer && isEmpty(odometer))
