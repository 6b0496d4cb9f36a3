import {useQueryClient} from '@tanstack/react-query'

export const USER_STATUS_QUERY_KEY = 'usersStatus'
export const USER_ENTRIES_QUERY_KEY = 'usersEntries'
export const USER_SUMMARY_QUERY_KEY = 'usersSummary'
export const USER_REPORTING_PERIODS_QUERY_KEY = 'useReportingPeriods'
export const USER_PREFERENCES_QUERY_KEY = 'fetchingUserPreferences'
export const USER_SCHEDULE_QUERY_KEY = 'usersSchedule'
export const USER_QUERY_KEY = 'fetchingUser'
export const PERMALOCK_STATUS_QUERY_KEY = 'fetchingPermalockStatus'
export const REVISION_STATUS_QUERY_KEY = 'fetchingRevisionStatus'
export const COMPANY_PREFERENCES_QUERY_KEY = 'companyPreferences'
export const USE_REPORTING_PERIOD_SETTINGS_QUERY_KEY = 'useReportingPeriodSettings'
export const BRANCHES_QUERY_KEY = 'fetchingBranches'
export const COST_CODES_QUERY_KEY = 'fetchingWorkCodes'

const TIME_KEYS = [
  USER_ENTRIES_QUERY_KEY,
  USER_SUMMARY_QUERY_KEY,
  USER_REPORTING_PERIODS_QUERY_KEY,
  REVISION_STATUS_QUERY_KEY,
  PERMALOCK_STATUS_QUERY_KEY,
]

/** Returns a function that reloads the user's working time. Call it when that time has changed. */
export function useInvalidateTime() {
  const cache = useQueryClient()
  return () => TIME_KEYS.forEach(key => void cache.invalidateQueries({queryKey: [key]}))
}
