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

/** Returns why time can't be changed, or what a change leads to. Time that no approval protects can only be locked. */
export function typeOf({
  can_revise,
  approval_status = 'APPROVED',
  approval_setting,
}: Partial<RevisionStatus>) {
  const {unapproved, softApproved, hardApproved, permalocked} = REVISION_STATUS_TYPE
  const isApproved = approval_status === 'APPROVED'
  if (can_revise) return isApproved ? softApproved : unapproved
  return isApproved && approval_setting !== 'SOFT' ? hardApproved : permalocked
}

type Parameters = {user_id?: number; queryParams: {start_date: string; end_date?: string}}

/** Loads whether the user may still change their time between these dates. */
export function useTimeEntryUserRevisionStatus(
  {user_id, queryParams}: Parameters,
  {enabled}: {enabled: boolean},
) {
  const request = useServiceRequest()
  return useQuery({
    queryKey: [TIME_KEY, 'revision-status', user_id, queryParams],
    async queryFn() {
      const path = `/time-tracking/users/${user_id}/revision-status${qs(queryParams)}`
      const status = (await request<Partial<RevisionStatus> | undefined>('GET', path)) ?? {}
      return {can_revise: status.can_revise, revision_status_type: typeOf(status)}
    },
    enabled,
    staleTime: 30_000,
  })
}

export type RevisionStatusOfEntry = NonNullable<ReturnType<typeof useTimeEntryUserRevisionStatus>['data']>
