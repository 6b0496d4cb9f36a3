import {useQuery} from '@tanstack/react-query'

import type {RevisionStatus} from '@/api-types/time'

import {TIME_KEY} from '../cache/timeQueries'
import {qs} from '../request/Kernel'
import {useServiceRequest} from './WorkOrderQueryProvider'

export const REVISION_STATUS_TYPE = {
  unapproved: 'UNAPPROVED',
  /** Approved by the user's own company. If the time is changed, the approval is gone. */
  softApproved: 'SOFT_APPROVED',
  hardApproved: 'HARD_APPROVED',
  permalocked: 'PERMALOCKED',
} as const

type Parameters = {user_id?: number; queryParams: {start_date: string; end_date?: string}}

/** Loads whether the user may still change their time between these dates. */
export function useTimeEntryUserRevisionStatus(
  {user_id, queryParams}: Parameters,
  {enabled}: {enabled: boolean},
) {
  const request = useServiceRequest()
  return useQuery({
    queryKey: [TIME_KEY, 'revision-status', user_id, queryParams],
    queryFn: async () =>
      (await request<Partial<RevisionStatus> | undefined>(
        'GET',
        `/time-tracking/users/${user_id}/revision-status${qs(queryParams)}`,
      )) ?? {},
    enabled,
    staleTime: 30_000,
  })
}
