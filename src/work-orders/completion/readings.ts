import {convertFromMetricToImperial, localizeUnit, Units} from '@/utils/units'

/**
 * What the meters of an asset show, as the user reads and types it. The server keeps the odometer in miles; a company
 * that measures in kilometres sees and enters those.
 */

const toHundredths = (value: number) => Number(value.toFixed(2))

/** "1,234" or "12 h" would be cut to 1 and 12, so only a plain number counts; nothing entered is fine. */
export const isReadable = (entry: string) => /^(\d+\.?\d*|\.\d+)?$/.test(entry.trim())

export const isEmpty = (entry: string) => entry.trim() === ''

const getDistanceUnit = () => localizeUnit(Units.MILE, 0)

/** "mile" or "kilometer" */
export const getDistanceName = () => getDistanceUnit().longUnit

export function localizeOdometer(miles?: number | null) {
  if (miles == null) return miles
  const {unit, value} = localizeUnit(Units.MILE, miles)
  return unit === Units.MILE ? miles : toHundredths(value)
}

export const readHours = (entry: string) => (isEmpty(entry) ? null : toHundredths(Number(entry)))

export const readMiles = (entry: string) =>
  isEmpty(entry) ? null : toHundredths(convertFromMetricToImperial(getDistanceUnit().unit, entry))
