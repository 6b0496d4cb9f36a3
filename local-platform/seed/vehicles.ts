import {table} from './table'

/** The vehicles by the first characters of their VIN. */
const VEHICLES = table<'begins' | 'make' | 'model'>(`
  begins | make                      | model
  1FDUF5 | FORD                      | F-550
  1FTFW1 | FORD                      | F-150
  1FDNF6 | FORD                      | F-650
  3C6UR5 | RAM                       | 2500
  3C7WRN | RAM                       | 5500
  1M8GDM | MOTOR COACH INDUSTRIES    | 102A3
`)

const FIRST_YEAR = 2010
const YEARS = 'ABCDEFGHJKLMNPRSTVWXY'
const YEAR_AT = 9

export function decodeVin(vin: string) {
  const vehicle = VEHICLES.find(({begins}) => vin.startsWith(begins))
  const year = YEARS.indexOf(vin[YEAR_AT])
  return vehicle && {...vehicle, year: year < 0 ? '' : String(FIRST_YEAR + year)}
}
