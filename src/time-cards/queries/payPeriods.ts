import {useInfiniteQuery, useQuery} from '@tanstack/react-query'

import {required} from '@/api/request/send'
import type {
  PermalockStatus,
  ReportingPeriod,
  ReportingPeriodSettings,
  RevisionStatus,
  UserSummary,
} from '@/api-types/time'

import {addDaysToISODate, monthsBefore} from '../dates'
import {companyTime, organization, own, request} from '../requests'
import {
  PERMALOCK_STATUS_QUERY_KEY,
  REVISION_STATUS_QUERY_KEY,
  USE_REPORTING_PERIOD_SETTINGS_QUERY_KEY,
  USER_REPORTING_PERIODS_QUERY_KEY,
  USER_SUMMARY_QUERY_KEY,
} from './queryKeys'

/** Loads pay periods, their hours, and whether they can still be changed. Without both dates, nothing is loaded. */

type Day = string | null | undefined

const rangeOf = (start_date: Day, end_date: Day) => ({start_date, end_date})

export const fetchUserSummary = async (startDate: Day, endDate: Day) =>
  required(await request.get<UserSummary>(own('/summary'), rangeOf(startDate, endDate)))

/** Loads the user's hours for each day of the range. */
export const useUserSummary = (startDate: Day, endDate: Day) =>
  useQuery({
    queryKey: [USER_SUMMARY_QUERY_KEY, startDate, endDate],
    queryFn: () => fetchUserSummary(startDate, endDate),
    enabled: Boolean(startDate && endDate),
  })

export async function fetchReportingPeriods(startDate: Day, endDate: Day) {
  const periods = await request.get<ReportingPeriod[] | null>(
    companyTime('/reporting-periods'),
    rangeOf(startDate, endDate),
  )
  // A period without a start or an end can't be shown or sorted.
  return periods?.filter(({start_date, end_date}) => start_date && end_date) ?? []
}

/** Loads all periods that overlap the range. If the range is one instant, the first period contains it. */
export const useReportingPeriods = (startDate: Day, endDate: Day) =>
  useQuery({
    queryKey: [USER_REPORTING_PERIODS_QUERY_KEY, startDate, endDate],
    queryFn: () => fetchReportingPeriods(startDate, endDate),
    enabled: Boolean(startDate && endDate),
  })

const MONTHS_PER_PAGE = 2

/**
 * Loads the periods of the two months before `end`. Each further page begins two months earlier and replaces the page
 * before. If it can't be loaded, the page before stays.
 */
export const useReportingPeriodsBefore = (end: string) =>
  useInfiniteQuery({
    queryKey: [USER_REPORTING_PERIODS_QUERY_KEY, end],
    queryFn: async ({pageParam: start}) => ({start, periods: await fetchReportingPeriods(start, end)}),
    initialPageParam: monthsBefore(end, MONTHS_PER_PAGE),
    getNextPageParam: ({start}) => monthsBefore(start, MONTHS_PER_PAGE),
    getPreviousPageParam: () => undefined,
    maxPages: 1,
  })

export const fetchReportingPeriodSettings = () =>
  request.get<ReportingPeriodSettings>(companyTime('/reporting-period-settings'))

export const useReportingPeriodSettings = () =>
  useQuery({queryKey: [USE_REPORTING_PERIOD_SETTINGS_QUERY_KEY], queryFn: fetchReportingPeriodSettings})

/** Adds a day to the range, because the service doesn't include the last one. */
export const fetchPermalockStatus = async (startDate: string, endDate: string) =>
  required(
    await request.get<PermalockStatus>(
      organization('/permalock-status'),
      rangeOf(startDate, addDaysToISODate(endDate, 1)),
    ),
  )

export const usePermaLockStatusWithLockedDateRange = (startDate: Day, endDate: Day) =>
  useQuery({
    queryKey: [PERMALOCK_STATUS_QUERY_KEY, startDate, endDate],
    queryFn: () => fetchPermalockStatus(startDate!, endDate!),
    enabled: Boolean(startDate && endDate),
  })

export const fetchRevisionStatus = async ({startDate}: {startDate: Day}) =>
  required(await request.get<RevisionStatus>(own('/revision-status'), {start_date: startDate}))

/** Loads whether the user can still change the time of the day. */
export const useRevisionStatus = ({startDate, enabled = true}: {startDate: Day; enabled?: boolean}) =>
  useQuery({
    queryKey: [REVISION_STATUS_QUERY_KEY, startDate, enabled],
    queryFn: () => fetchRevisionStatus({startDate}),
    staleTime: 30_000,
    enabled: enabled && Boolean(startDate),
  })
