import {setTimeOnDateObject} from './dates'
import {formatDate} from './LocaleSettings'

const FIELDS: Intl.DateTimeFormatOptions = {
  year: 'numeric',
  month: 'numeric',
  day: 'numeric',
  hour: 'numeric',
  minute: 'numeric',
  second: 'numeric',
  hour12: false,
}

/** Year, month from 0, day, hour, minute and second: what `Date` takes. */
function readClock(instant: Date) {
  const texts = formatDate(instant, FIELDS, 'en-US').match(/\d+/g) ?? []
  const [month, day, year, hour, minute, second] = texts.map(Number)
  // Some devices write midnight as 24 o'clock.
  return [year, month - 1, day, hour % 24, minute, second] as const
}

/**
 * The date that reads on this device's clock as the given one does on the company's. A device's own picker knows no
 * other clock, while the app's screens show the company's time.
 */
export const toDeviceClock = (instant: Date) => new Date(...readClock(instant))

/** The way back: the instant at which the company's clock reads so. */
export function fromDeviceClock(shown: Date) {
  const wanted = Date.UTC(
    shown.getFullYear(),
    shown.getMonth(),
    shown.getDate(),
    shown.getHours(),
    shown.getMinutes(),
    shown.getSeconds(),
  )
  const offsetAt = (time: number) => Date.UTC(...readClock(new Date(time))) - time
  // Once more with the first result: the clocks may change between the two.
  return new Date(wanted - offsetAt(wanted - offsetAt(wanted)))
}

/** Whose clock a picker shows. Time cards go by the phone's own, every other screen by the company's. */
export type Clock = 'company' | 'phone'

/** The day on the company's calendar: "2027-01-31". */
export const toCompanyDay = (instant: Date) =>
  new Date(Date.UTC(...readClock(instant))).toISOString().slice(0, 10)

/** The day of one instant with the time of another, as the company's clock reads both. */
export const setTimeOnCompanyDay = (day: Date, time: Date) =>
  fromDeviceClock(setTimeOnDateObject(toDeviceClock(day), toDeviceClock(time)))

export const setTimeOnDay = {company: setTimeOnCompanyDay, phone: setTimeOnDateObject}

/** The middle of a day, as the company's clock reads it: a day that is the same in most other zones. */
export function toNoon(day: Date) {
  const shown = toDeviceClock(day)
  shown.setHours(12, 0, 0, 0)
  return fromDeviceClock(shown)
}
