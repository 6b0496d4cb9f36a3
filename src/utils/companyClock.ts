import {setTimeOnDateObject} from './dates'
import {formatDate} from './LocaleSettings'

// "The company's clock" shows the time zone of `LocaleSettings`: the user's own zone if the user has one, otherwise the
// company's zone.

const FIELDS: Intl.DateTimeFormatOptions = {
  year: 'numeric',
  month: 'numeric',
  day: 'numeric',
  hour: 'numeric',
  minute: 'numeric',
  second: 'numeric',
  hour12: false,
}

/** Returns what the company's clock shows: year, month from 0, day, hour, minute and second, as `Date` takes them. */
function readClock(instant: Date) {
  const texts = formatDate(instant, FIELDS, 'en-US').match(/\d+/g) ?? []
  const [month, day, year, hour, minute, second] = texts.map(Number)
  // Some devices write midnight as 24 o'clock.
  return [year, month - 1, day, hour % 24, minute, second] as const
}

/**
 * Returns a date for which this device's clock shows what the company's clock shows at `instant`. Date pickers need
 * this: they only know the clock of the device, but the screens of the app show the company's time.
 */
export const toDeviceClock = (instant: Date) => new Date(...readClock(instant))

/** Reverses `toDeviceClock`: returns the instant at which the company's clock shows this date and time. */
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
  // Calculate the offset again for the first result, because summer time may begin or end between the two.
  return new Date(wanted - offsetAt(wanted - offsetAt(wanted)))
}

/** The clock that a date picker shows. Time cards use the phone's clock, all other screens use the company's clock. */
export type Clock = 'company' | 'phone'

/** Returns the day on the company's calendar, such as "2027-01-31". */
export const toCompanyDay = (instant: Date) =>
  new Date(Date.UTC(...readClock(instant))).toISOString().slice(0, 10)

/** Combines the day of one instant with the time of another. Both are read on the company's clock. */
export const setTimeOnCompanyDay = (day: Date, time: Date) =>
  fromDeviceClock(setTimeOnDateObject(toDeviceClock(day), toDeviceClock(time)))

export const setTimeOnDay = {company: setTimeOnCompanyDay, phone: setTimeOnDateObject}

/** Returns noon on the company's clock. At that instant, most other time zones have the same day. */
export function toNoon(day: Date) {
  const shown = toDeviceClock(day)
  shown.setHours(12, 0, 0, 0)
  return fromDeviceClock(shown)
}
