import {useInfiniteQuery, useQuery} from '@tanstack/react-query'

import {the} from '@/api/request/answers'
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

/** Pay periods: their hours, and whether they may still be changed. A range without an end asks for nothing. */

type Day = string | null | undefined

const rangeOf = (start_date: Day, end_date: Day) => ({start_date, end_date})

export const fetchUserSummary = async (startDate: Day, endDate: Day) =>
  the(await request.get<UserSummary>(own('/summary'), rangeOf(startDate, endDate)))

/** The user's hours from day to day. */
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
  // Without its days there is nothing to show of a period, nor to order it by.
  return periods?.filter(({start_date, end_date}) => start_date && end_date) ?? []
}

/** All that lie in the range, even if only with a day. Of one instant, first the period that holds it. */
export const useReportingPeriods = (startDate: Day, endDate: Day) =>
  useQuery({
    queryKey: [USER_REPORTING_PERIODS_QUERY_KEY, startDate, endDate],
    queryFn: () => fetchReportingPeriods(startDate, endDate),
    enabled: Boolean(startDate && endDate),
  })

const MONTHS_PER_PAGE = 2

/**
 * The periods of the two months before that instant. Each further page begins two months earlier and takes the place
 * of the one before, which stays if the further one can't be loaded.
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

/** The service takes the end of the range for the first day that is no longer asked about. */
export const fetchPermalockStatus = async (startDate: string, endDate: string) =>
  the(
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
  the(await request.get<RevisionStatus>(own('/revision-status'), {start_date: startDate}))

/** Whether the user may still change the time of that day. */
export const useRevisionStatus = ({startDate, enabled = true}: {startDate: Day; enabled?: boolean}) =>
  useQuery({
    queryKey: [REVISION_STATUS_QUERY_KEY, startDate, enabled],
    queryFn: () => fetchRevisionStatus({startDate}),
    staleTime: 30_000,
    enabled: enabled && Boolean(startDate),
  })
