import dayjs, {type Dayjs, type ManipulateType, type OpUnitType} from 'dayjs'
import duration from 'dayjs/plugin/duration'
import relativeTime from 'dayjs/plugin/relativeTime'

import {formatDate} from './LocaleSettings'
import {toDate, type DateInput} from './toDate'

dayjs.extend(duration)
dayjs.extend(relativeTime)

/** Moves a date by an amount of time, and then back to the full minute. */
export const adjustDateBy = (
  date: DateInput,
  unit: ManipulateType,
  amount: number,
  operation: 'add' | 'subtract',
): Dayjs => dayjs(date)[operation](amount, unit).startOf('minute')

export const addHourToDate = (date: DateInput) => adjustDateBy(date, 'hour', 1, 'add')

export const addMinuteToDate = (date: DateInput) => adjustDateBy(date, 'minute', 1, 'add')

/** Combines the day of one date with the time of another, on this device's clock. */
export function setTimeOnDateObject(date: DateInput, timeSource: DateInput): Date {
  const time = dayjs(timeSource)
  return dayjs(date).hour(time.hour()).minute(time.minute()).second(time.second()).toDate()
}

export const addDaysToISODate = (day: string, days: number) =>
  dayjs(day).add(days, 'day').format('YYYY-MM-DD')

/** Whether two time ranges overlap. Ranges that only touch do not overlap. */
export const dateRangesOverlap = (startA: DateInput, endA: DateInput, startB: DateInput, endB: DateInput) =>
  dayjs(startA).isBefore(dayjs(endB)) && dayjs(endA).isAfter(dayjs(startB))

const ONE_HOUR: {amount: number; unit: OpUnitType} = {amount: 1, unit: 'hours'}

/** Whether at least this much time lies between the two dates. The default is one hour. */
export function isDuration(start: DateInput, end: DateInput, {amount, unit} = ONE_HOUR) {
  const [from, to] = [toDate(start), toDate(end)]
  return Boolean(from && to) && dayjs(to).diff(from, unit) >= amount
}

/** Writes the time from now: "2 hours ago", or "2 hours" without the suffix. Returns null if there is no date. */
export function time(date: DateInput, isWithoutSuffix = false) {
  const instant = date ? toDate(date) : undefined
  return instant ? dayjs(instant).fromNow(isWithoutSuffix) : null
}

/** Writes the number of whole days from now: "in 3 days" or "3 days ago". */
export const getDuration = (date: DateInput) =>
  dayjs.duration(dayjs(date).diff(dayjs(), 'day'), 'days').humanize(true)

/** Writes a date. Returns the fallback if it is missing or unreadable, or 0, which some records use for "never". */
function formatOr<Fallback>(date: DateInput, fallback: Fallback, options: Intl.DateTimeFormatOptions) {
  return date && toDate(date) ? formatDate(date, options) : fallback
}

export const formatDateTime = <Fallback = string>(
  date: DateInput,
  fallback: Fallback = '--' as Fallback,
  options: Intl.DateTimeFormatOptions = {
    weekday: 'short',
    day: '2-digit',
    month: '2-digit',
    year: 'numeric',
    hour: 'numeric',
    minute: '2-digit',
  },
) => formatOr(date, fallback, options)

export const formatDayMonthYear = <Fallback = string>(
  date: DateInput,
  fallback: Fallback = '--' as Fallback,
) => formatOr(date, fallback, {weekday: 'long', month: 'short', day: '2-digit', year: 'numeric'})

export const formatTime = (date: DateInput) => formatOr(date, undefined, {hour: 'numeric', minute: '2-digit'})

const UNKNOWN = -Infinity

function sortByDate<Entry>(list: Entry[], key: string, direction: 1 | -1) {
  const instants = new Map(
    list.map(entry => [entry, toDate((entry as Record<string, DateInput>)[key])?.getTime() ?? UNKNOWN]),
  )
  return list.sort((a, b) => direction * (instants.get(a)! - instants.get(b)! || 0))
}

/** Sorts the given list itself, the oldest first. */
export const sortByDateAsc = <Entry>(list: Entry[], key = 'date') => sortByDate(list, key, 1)

/** Sorts the given list itself, the newest first. */
export const sortByDateDesc = <Entry>(list: Entry[], key = 'date') => sortByDate(list, key, -1)
