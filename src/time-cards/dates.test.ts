import {runInThisContext} from 'node:vm'

import {
  addDaysToISODate,
  changeTimeOnADay,
  formatDay,
  formatDayAndTime,
  formatDurationFromDate,
  formatDurationFromHours,
  formatLastTime,
  formatTime,
  formatTimeBesideDay,
  getDateFromISO8601Day,
  getDateTimeWithoutSeconds,
  getEndOfDay,
  getTopOfHourIsoStringFromDate,
  isDateBetweenDates,
  isDateInTheFuture,
  isDateOlderThanAYearAgo,
  isDateRangeValid,
  isDateToday,
  TIME_FORMAT_MONTH_WEEK_DAY,
} from './dates'

// Jest gives tests only a copy of `process`. Its `TZ` doesn't change the time zone.
const {env} = runInThisContext('process') as typeof process
const ownZone = env.TZ

function setClock(zone: string, now: string) {
  env.TZ = zone
  jest.useFakeTimers({now: new Date(now)})
}

afterEach(() => {
  jest.useRealTimers()
  if (ownZone === undefined) delete env.TZ
  else env.TZ = ownZone
})

// Some platforms write a narrow no-break space before "AM" and "PM".
const plain = (text?: string) => text?.replace(/\s/g, ' ')

describe.each([
  ['America/Chicago', '2026-12-17T05:59:00Z', '2026-12-17T06:00:00Z'],
  ['Europe/Berlin', '2026-12-16T22:59:00Z', '2026-12-16T23:00:00Z'],
  ['Pacific/Auckland', '2026-12-16T10:59:00Z', '2026-12-16T11:00:00Z'],
])('in %s', (zone, before, after) => {
  it('starts a new day at midnight', () => {
    setClock(zone, after)
    expect([before, after].map(isDateToday)).toEqual([false, true])
    expect([before, after].map(date => formatDay(date))).toEqual(['12/16/26', '12/17/26'])
    expect([before, after].map(formatTime).map(plain)).toEqual(['11:59 PM', '12:00 AM'])

    const day = getDateFromISO8601Day('2026-12-17')
    expect(day).toEqual(new Date(after))
    expect(getEndOfDay(before)).toEqual(new Date(day.getTime() - 1))
    expect(formatDay('2026-12-17', TIME_FORMAT_MONTH_WEEK_DAY)).toBe('Thu, Dec 17')
    expect(changeTimeOnADay(day, before)).toEqual(new Date(Date.parse(before) + 86_400_000))
  })

  it('adds days correctly across New Year and clock changes', () => {
    env.TZ = zone
    expect(addDaysToISODate('2026-12-31', 1)).toBe('2027-01-01')
    expect(['2026-03-07', '2026-03-28', '2026-09-26'].map(day => addDaysToISODate(day, 2))).toEqual([
      '2026-03-09',
      '2026-03-30',
      '2026-09-28',
    ])
  })
})

const NOON = '2026-12-17T12:00:00Z'

it('compares dates, and rounds times down to the minute or hour', () => {
  setClock('UTC', NOON)
  expect([isDateInTheFuture('2026-12-17T12:00:01Z'), isDateInTheFuture(NOON)]).toEqual([true, false])
  expect([isDateRangeValid(NOON, '2026-12-17T12:01Z'), isDateRangeValid(NOON, NOON)]).toEqual([true, false])
  expect([NOON, '2026-12-17T12:01Z'].map(end => isDateBetweenDates(NOON, NOON, end))).toEqual([true, true])
  expect(isDateBetweenDates('2026-12-17T11:59Z', NOON, NOON)).toBe(false)
  expect(['2025-12-17T11:59Z', '2025-12-17T12:01Z'].map(isDateOlderThanAYearAgo)).toEqual([true, false])
  expect(getTopOfHourIsoStringFromDate('2026-12-17T12:34:56Z')).toBe('2026-12-17T12:00:00.000Z')
  expect(getDateTimeWithoutSeconds(Date.parse('2026-12-17T12:34:56Z'))).toEqual(new Date('2026-12-17T12:34Z'))
})

it('removes the seconds correctly in the hour that repeats when the clocks go back', () => {
  env.TZ = 'America/Chicago'
  expect(getDateTimeWithoutSeconds('2026-11-01T07:20:42Z')).toEqual(new Date('2026-11-01T07:20Z'))
})

it.each([
  [() => formatDayAndTime('2026-12-16T14:05Z'), '12/16/26, 2:05 PM'],
  [() => formatLastTime('2026-12-17T08:05Z'), '8:05 AM'],
  [() => formatLastTime('2026-12-16T08:05Z'), 'Wed 8:05 AM'],
  [() => formatLastTime('2026-12-01T08:05Z'), 'Dec 1'],
  [() => formatDurationFromHours(8.5), '8h 30m'],
  [() => formatDurationFromHours(1.9999), '2h 0m'],
  [() => formatDurationFromHours(null), '0h 0m'],
  [() => formatDurationFromDate('2026-12-17T10:24Z'), '1h 36m'],
  [() => formatDurationFromDate('2026-12-17T12:03Z'), '0h 0m'],
  [() => formatTimeBesideDay('2026-12-17T22:00Z', NOON), '10:00 PM'],
  [() => formatTimeBesideDay('2026-12-16T22:00Z', NOON), 'Wed 10:00 PM'],
])('formats %s as "%s"', (write, text) => {
  setClock('UTC', NOON)
  expect(plain(write())).toBe(text)
})

it('returns an empty value or "--:--" for a missing date', () => {
  expect(formatTime(undefined)).toBeUndefined()
  expect([formatDay(null), formatDayAndTime(undefined), formatLastTime(undefined)]).toEqual(['', '', ''])
  expect([formatDurationFromDate(), isDateToday(undefined)]).toEqual(['--:--', false])
})
