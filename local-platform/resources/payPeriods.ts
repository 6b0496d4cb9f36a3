import type {PermalockStatus, ReportingPeriod, SummaryDay} from '@/api-types/time'

import type {Call, Routes} from '../routes'
import {DAY_MS} from '../seed/random'
import type {Entry} from '../seed/time'

/** Working hours by day and by pay period. A pay period takes two weeks. It is locked three weeks after its end. */

const A_FIRST_DAY = Date.parse('2024-01-01')
const PERIOD_DAYS = 14
const LOCKED_AFTER_DAYS = 21
const APPROVED_AFTER_DAYS = 7

const dayAt = (time: number) => new Date(time).toISOString().slice(0, 10)
const ageOf = (day: string) => (Date.now() - Date.parse(day)) / DAY_MS

const COMPANY_DAY = new Intl.DateTimeFormat('en-CA', {timeZone: 'America/Chicago'})

/** Returns the day of a point in time in the company's time zone. A date without a time is returned unchanged. */
const companyDay = (time: string) => (time.includes('T') ? COMPANY_DAY.format(new Date(time)) : time)

function periodOf(number: number): ReportingPeriod {
  const start = A_FIRST_DAY + number * PERIOD_DAYS * DAY_MS
  const end_date = dayAt(start + (PERIOD_DAYS - 1) * DAY_MS)
  return {start_date: dayAt(start), end_date, locked: ageOf(end_date) > LOCKED_AFTER_DAYS}
}

/** Returns the number of the pay period to which this time belongs. */
export const periodNumberAt = (time: string) =>
  Math.floor((Date.parse(companyDay(time)) - A_FIRST_DAY) / (PERIOD_DAYS * DAY_MS))

const isWork = ({event_type, work_order_id, job_id}: Entry) => ({
  isOnClock: event_type === 'ON',
  isAssigned: Boolean(work_order_id || job_id),
})

const hoursOf = ({start_date, end_date}: Entry) =>
  (Date.parse(end_date ?? new Date().toISOString()) - Date.parse(start_date)) / 3_600_000

const rounded = (hours: number) => Math.round(hours * 100) / 100

function summaryOf(entries: Entry[], date: string): SummaryDay {
  let [total, assigned] = [0, 0]
  const isRevised = entries.some(({is_revision}) => is_revision)
  for (const entry of entries) {
    const {isOnClock, isAssigned} = isWork(entry)
    if (!isOnClock) continue
    total += hoursOf(entry)
    if (isAssigned) assigned += hoursOf(entry)
  }
  return {
    date,
    summary: {
      approval_status: ageOf(date) > APPROVED_AFTER_DAYS && !isRevised ? 'Approved' : 'Unapproved',
      total_hours: rounded(total),
      regular_hours: rounded(Math.min(8, total)),
      overtime_hours: rounded(Math.max(0, total - 8)),
      assigned_hours: rounded(assigned),
      unassigned_hours: rounded(total - assigned),
    },
  }
}

const HOURS = [
  'total_hours',
  'regular_hours',
  'overtime_hours',
  'assigned_hours',
  'unassigned_hours',
] as const

function totalsOf(days: SummaryDay[]) {
  const statuses = new Set(days.map(({summary}) => summary!.approval_status))
  const sums = HOURS.map(name => [name, rounded(days.reduce((sum, {summary}) => sum + summary![name]!, 0))])
  const approval_status = statuses.size > 1 ? 'Partial' : ([...statuses][0] ?? 'Unapproved')
  return {approval_status, ...(Object.fromEntries(sums) as Record<(typeof HOURS)[number], number>)}
}

const rangeOf = ({query}: Call) =>
  ['start_date', 'end_date'].map(name => companyDay(query.get(name)!)) as [string, string]

export const payPeriodRoutes: Routes = {
  'GET /time-tracking/users/:userId/summary': call => {
    const [from, to] = rangeOf(call)
    const {user, data} = call
    const own = data.entries
      .filter(({user_id}) => user_id === user.user_id)
      .map(entry => ({entry, day: companyDay(entry.start_date)}))
    const entriesOf = (date: string) => own.filter(({day}) => day === date).map(({entry}) => entry)
    const days: SummaryDay[] = []
    for (let time = Date.parse(from); time <= Date.parse(to); time += DAY_MS)
      days.push(summaryOf(entriesOf(dayAt(time)), dayAt(time)))
    return {totals: totalsOf(days), days}
  },

  'GET /time-tracking/companies/:companyId/reporting-periods': call => {
    const [from, to] = rangeOf(call).map(periodNumberAt)
    return Array.from({length: to - from + 1}, (_, index) => periodOf(from + index))
  },
  'GET /time-tracking/companies/:companyId/reporting-period-settings': () => ({frequency: 'BI_WEEKLY'}),

  'GET /time-tracking/organizations/:companyId/permalock-status': (call): PermalockStatus => {
    // The end date itself doesn't belong to the requested range.
    const [from, end] = rangeOf(call)
    const last = dayAt(Date.parse(end) - DAY_MS)
    const [isFirstLocked, isLastLocked] = [from, last].map(day => periodOf(periodNumberAt(day)).locked!)
    return {
      enabled: true,
      custom_range: {locked: isFirstLocked || isLastLocked, partial: isFirstLocked !== isLastLocked},
    }
  },

  'GET /time-tracking/organizations/:companyId/preferences': () => ({
    companyPreferences: {joined_codes: false},
    preferences: {start_of_work_week: 'MONDAY'},
  }),
  'GET /time-tracking/organizations/:companyId/schedules-relationships-entities/:userId/USER': ({user}) =>
    user.security_level_id === 5 ? [{name: 'Shop, 7:00 to 3:30'}] : [],
}
