import {useQuery} from '@tanstack/react-query'

import {withTimeout} from '@/api/request/withTimeout'
import type {BranchRecord, UserRecord} from '@/api-types/people'
import type {CompanyTimePreferences, UserSchedule, WorkCode} from '@/api-types/time'
import {compareTexts} from '@/utils/texts'

import {timeCardsQueryClient} from '../queryClient'
import {company, getAuthInfo, organization, request} from '../requests'
import {
  BRANCHES_QUERY_KEY,
  COMPANY_PREFERENCES_QUERY_KEY,
  COST_CODES_QUERY_KEY,
  USER_QUERY_KEY,
  USER_SCHEDULE_QUERY_KEY,
} from './queryKeys'

/** Loads what time can be booked to, and how the company writes it. */

type PreferencesAnswer = Partial<Record<'companyPreferences' | 'preferences', CompanyTimePreferences | null>>

/** The service returns the preferences in two places. For some companies, it has none. */
export async function fetchCompanyPreferences(): Promise<CompanyTimePreferences> {
  const answer = await request.get<PreferencesAnswer | null>(organization('/preferences'))
  return {...answer?.companyPreferences, ...answer?.preferences}
}

export const useCompanyPreferences = () =>
  useQuery({queryKey: [COMPANY_PREFERENCES_QUERY_KEY], queryFn: fetchCompanyPreferences})

export async function fetchBranches() {
  const branches = await request.get<BranchRecord[]>(company('/branches'))
  return branches.filter(({active}) => active).sort((a, b) => compareTexts(a.name, b.name))
}

/** Loads the company's active branches, sorted by name. */
export const useBranches = () => useQuery({queryKey: [BRANCHES_QUERY_KEY], queryFn: fetchBranches})

type CompanyUser = UserRecord & {date_created?: string}

export const fetchUser = async () => {
  const {userId} = await getAuthInfo()
  return request.get<CompanyUser>(company(`/users/${userId}`))
}

const userQuery = {queryKey: [USER_QUERY_KEY], queryFn: fetchUser, staleTime: 3_600_000}

/** Loads the company's record of the user, which also has their branch. */
export const useUser = () => useQuery(userQuery)

/** Returns the company's record of the user, or undefined if that takes long. */
export const readUser = () => withTimeout(timeCardsQueryClient.ensureQueryData(userQuery))

type Id = number | null | undefined

export const fetchWorkCodes = async (branchId?: Id, jobId?: Id) =>
  (await request.get<WorkCode[] | null>(organization('/work-codes'), {
    branch_id: branchId || undefined,
    job_id: jobId || undefined,
  })) ?? []

/** Loads the work codes that can be booked at the branch and on the job. */
export const useWorkCodes = (branchId?: Id, jobId?: Id, enabled = true) =>
  useQuery({
    queryKey: [COST_CODES_QUERY_KEY, branchId, jobId],
    queryFn: () => fetchWorkCodes(branchId, jobId),
    enabled,
  })

export const fetchUserSchedule = async () => {
  const {userId} = await getAuthInfo()
  return request.get<UserSchedule[]>(organization(`/schedules-relationships-entities/${userId}/USER`))
}

/** Loads the user's schedules. Only the first one is valid. */
export const useUserSchedule = () =>
  useQuery({queryKey: [USER_SCHEDULE_QUERY_KEY], queryFn: fetchUserSchedule})
