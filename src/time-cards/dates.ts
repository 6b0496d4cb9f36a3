import dayjs from 'dayjs'

import {formatDate} from '@/utils/LocaleSettings'
import {toDate, type DateInput} from '@/utils/toDate'

/**
 * The dates of the time cards. All days and times are in the phone's own time zone, which its date pickers use too.
 * Only the order of day and month depends on the locale.
 */

export {addDaysToISODate, setTimeOnDateObject as changeTimeOnADay} from '@/utils/dates'

export const ONE_MINUTE_IN_MILLISECONDS = 60_000
export const ONE_DAY_IN_MILLISECONDS = 86_400_000
export const TWO_DAYS_IN_MILLISECONDS = 2 * ONE_DAY_IN_MILLISECONDS
export const TWO_WEEKS_IN_MILLISECONDS = 14 * ONE_DAY_IN_MILLISECONDS

/** The weekdays as the time-tracking service writes them. The index is the number of the weekday. */
export const DAYS_OF_THE_WEEK = ['SUNDAY', 'MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY']

/** Returns midnight in the phone's time zone. `new Date(day)` would return midnight in UTC. */
export const getDateFromISO8601Day = (day: string) => dayjs(day).startOf('day').toDate()
export const getEndOfDay = (date: DateInput) => dayjs(date).endOf('day').toDate()
/** The day on the phone's calendar: "2026-12-17". */
export const formatDateToDay = (date: DateInput) => dayjs(date).format('YYYY-MM-DD')

export const getTopOfHourIsoStringFromDate = (date: DateInput) => dayjs(date).startOf('hour').toISOString()
/** Removes the seconds. Doesn't use the phone's clock, which shows one hour twice when the clocks go back. */
export const getDateTimeWithoutSeconds = (time: DateInput) =>
  new Date(Math.floor(dayjs(time).valueOf() / ONE_MINUTE_IN_MILLISECONDS) * ONE_MINUTE_IN_MILLISECONDS)

export const monthsBefore = (date: string, months: number) =>
  dayjs(date).subtract(months, 'month').toISOString()

export const isDateInTheFuture = (date: DateInput) => dayjs(date).isAfter(dayjs())
export const isDateToday = (date: DateInput) => dayjs(date ?? null).isSame(dayjs(), 'day')
export const isDateOlderThanAYearAgo = (time: DateInput) => dayjs(time).isBefore(dayjs().subtract(1, 'year'))
export const isDateRangeValid = (start: DateInput, end: DateInput) => dayjs(start).isBefore(end)
export const isDateBetweenDates = (moment: DateInput, start: DateInput, end: DateInput) =>
  !dayjs(moment).isBefore(start) && !dayjs(moment).isAfter(end)

type Format = Intl.DateTimeFormatOptions

/** "Thu, Dec 17" */
export const TIME_FORMAT_MONTH_WEEK_DAY: Format = {weekday: 'short', month: 'short', day: 'numeric'}
/** "12/17/26" */
const SHORT_DAY: Format = {year: '2-digit', month: '2-digit', day: '2-digit'}
/** "Dec 17" */
const DAY_OF_YEAR: Format = {month: 'short', day: 'numeric'}
const CLOCK: Format = {hour: 'numeric', minute: '2-digit'}
/** "Thu 10:05 AM" */
const CLOCK_OF_WEEKDAY: Format = {weekday: 'short', ...CLOCK}

export const TODAY_DISPLAY = 'Today'
export const NO_TIME = '--:--'

/** Returns undefined for a missing date. */
function write(date: DateInput, format: Format) {
  const instant = toDate(date)
  if (!instant) return undefined
  // Writes the phone's time as if it were UTC, because a formatter keeps the time zone in which it was made.
  const offsetMs = instant.getTimezoneOffset() * ONE_MINUTE_IN_MILLISECONDS
  return formatDate(instant.getTime() - offsetMs, {...format, timeZone: 'UTC'})
}

export const formatTime = (time: DateInput) => write(time, CLOCK)
/** Writes a time for use beside a day. A time on another day gets its weekday: "Wed 10:00 PM". */
export const formatTimeBesideDay = (time: DateInput, day: DateInput) =>
  write(time, dayjs(time).isSame(day, 'day') ? CLOCK : CLOCK_OF_WEEKDAY)
export const formatDay = (date: DateInput, format = SHORT_DAY) => write(date, format) ?? ''
export const formatDayAndTime = (date: DateInput) => write(date, {...SHORT_DAY, ...CLOCK}) ?? ''

/** Writes a past time in the shortest clear form: "10:05 AM", "Thu 10:05 AM", "Dec 17". */
export function formatLastTime(time: DateInput, now = Date.now()) {
  const isThisWeek = dayjs(time).isAfter(dayjs(now).subtract(6, 'day'))
  const isToday = dayjs(time).isSame(now, 'day')
  const format = isToday ? CLOCK : isThisWeek ? CLOCK_OF_WEEKDAY : DAY_OF_YEAR
  return write(time, format) ?? ''
}

/** "8h 30m" */
export function formatDurationFromHours(hours: number | null | undefined) {
  const minutes = Math.round((hours ?? 0) * 60)
  return `${Math.floor(minutes / 60)}h ${minutes % 60}m`
}

/** Writes how long ago the date was: "1h 36m". */
export function formatDurationFromDate(date?: DateInput, now = Date.now()) {
  const start = toDate(date)
  // If the phone's clock is behind the server's, a date from a moment ago seems to lie in the future.
  return start ? formatDurationFromHours(Math.max(0, now - start.getTime()) / 3_600_000) : NO_TIME
}
