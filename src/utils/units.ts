import {LocaleSettings} from './LocaleSettings'

export const Units = {
  IMPERIAL: 'imperial',
  METRIC: 'metric',
  MILE: 'mi',
  POUND: 'lb',
  MPH: 'mph',
  GALLON: 'gal',
  MPG: 'mpg',
  PSI: 'psi',
  FAHRENHEIT: 'F',
  KILOMETER: 'km',
  KILOGRAM: 'kg',
  TONNE: 'T',
  KPH: 'kph',
  LITRE: 'l',
  L100: 'l/100km',
  BAR: 'bar',
  CELSIUS: 'C',
} as const

const KILOMETERS_IN_MILE = 1.609344
const LITRES_IN_GALLON = 3.785411784

const times = (factor: number) => ({
  toMetric: (x: number) => x * factor,
  toImperial: (x: number) => x / factor,
})

// The formula is the same from miles per gallon to litres per 100 km and back.
const invertFuelEconomy = (x: number) => (x === 0 ? 0 : (100 * LITRES_IN_GALLON) / KILOMETERS_IN_MILE / x)

const PAIRS = [
  {imperial: Units.MILE, metric: Units.KILOMETER, ...times(KILOMETERS_IN_MILE)},
  {imperial: Units.MPH, metric: Units.KPH, ...times(KILOMETERS_IN_MILE)},
  {imperial: Units.POUND, metric: Units.KILOGRAM, ...times(0.45359237)},
  {imperial: Units.GALLON, metric: Units.LITRE, ...times(LITRES_IN_GALLON)},
  {imperial: Units.MPG, metric: Units.L100, toMetric: invertFuelEconomy, toImperial: invertFuelEconomy},
  {imperial: Units.PSI, metric: Units.BAR, ...times(0.06894757293168)},
  {
    imperial: Units.FAHRENHEIT,
    metric: Units.CELSIUS,
    toMetric: (x: number) => ((x - 32) * 5) / 9,
    toImperial: (x: number) => (x * 9) / 5 + 32,
  },
]

type Quantity = number | string | null

function readQuantity(value: Quantity) {
  const number = Number(value)
  if (Number.isNaN(number)) {
    throw new Error(`The value used for conversion is not a number. (value: ${value})`)
  }
  return number
}

/** Converts a value from a metric unit to the imperial one. If the unit is not metric, the value stays as it is. */
export function convertFromMetricToImperial(unit: string, value: Quantity) {
  const quantity = readQuantity(value)
  return PAIRS.find(({metric}) => metric === unit)?.toImperial(quantity) ?? quantity
}

/** Converts a value from an imperial unit to the metric one. If the unit is not imperial, the value stays as it is. */
export function convertFromImperialToMetric(unit: string, value: Quantity) {
  const quantity = readQuantity(value)
  return PAIRS.find(({imperial}) => imperial === unit)?.toMetric(quantity) ?? quantity
}

const longNameOf = (unit: string) =>
  Object.entries(Units)
    .find(([, value]) => value === unit)?.[0]
    .toLowerCase() ?? ''

/**
 * Converts a quantity to the units of the user's company. Pass imperial units, as the server sends them: for a company
 * with metric units, a metric unit would be turned into an imperial one.
 */
export function localizeUnit(unit: string, value: Quantity) {
  const quantity = readQuantity(value)
  const pair =
    LocaleSettings.unit() === Units.IMPERIAL
      ? undefined
      : PAIRS.find(({imperial, metric}) => imperial === unit || metric === unit)
  if (!pair) return {unit, longUnit: longNameOf(unit), value: quantity}
  return pair.imperial === unit
    ? {unit: pair.metric as string, longUnit: longNameOf(pair.metric), value: pair.toMetric(quantity)}
    : {unit: pair.imperial as string, longUnit: longNameOf(pair.imperial), value: pair.toImperial(quantity)}
}
