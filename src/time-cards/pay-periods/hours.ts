import type {CompanyTimePreferences, SummaryDay, UserSummary} from '@/api-types/time'

import {DAYS_OF_THE_WEEK, formatDurationFromHours, getDateFromISO8601Day} from '../dates'

/** Functions for the hours of a pay period. The oldest day of a summary comes first. */

type Totals = UserSummary['totals']

export const getDaysWorkedFromSummaryDays = (days?: SummaryDay[] | null) =>
  (days ?? []).filter(({summary}) => (summary?.total_hours ?? 0) > 0).length

/**
 * Divides a period into work weeks. The newest week and its newest day come first. The newest day of a period never
 * begins a week: it stays with the days before it.
 */
export function divideSummaryIntoWeeks(
  {days}: UserSummary = {},
  {start_of_work_week}: CompanyTimePreferences = {},
): SummaryDay[][] {
  const firstWeekday = DAYS_OF_THE_WEEK.indexOf(start_of_work_week?.toUpperCase() ?? '')
  const weeks: SummaryDay[][] = [[]]
  const newestFirst = [...(days ?? [])].reverse()
  newestFirst.forEach((day, index) => {
    weeks.at(-1)!.push(day)
    const isFirstOfWeek = getDateFromISO8601Day(day.date).getDay() === firstWeekday
    if (isFirstOfWeek && index > 0 && index < newestFirst.length - 1) weeks.push([])
  })
  return weeks
}

/** Returns each kind of hours as a percentage of the total hours, from 0 to 100. */
export function percentagesOf(totals: Totals) {
  const all = totals?.total_hours
  const partOf = (hours?: number) => (all ? ((hours ?? 0) / all) * 100 : 0)
  return {
    regularPercentage: partOf(totals?.regular_hours),
    overtimePercentage: partOf(totals?.overtime_hours),
    assignedPercentage: partOf(totals?.assigned_hours),
    unassignedPercentage: partOf(totals?.unassigned_hours),
  }
}

export const getFormattedHourTotalsFromSummaryTotals = (totals: Totals) => ({
  total: formatDurationFromHours(totals?.total_hours),
  regular: formatDurationFromHours(totals?.regular_hours),
  overtime: formatDurationFromHours(totals?.overtime_hours),
  assigned: formatDurationFromHours(totals?.assigned_hours),
  unassigned: formatDurationFromHours(totals?.unassigned_hours),
  ...percentagesOf(totals),
})
