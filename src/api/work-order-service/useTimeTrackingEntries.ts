import {useQuery} from '@tanstack/react-query'

import type {TimeEntry} from '@/api-types/time'

import {TIME_KEY} from '../cache/timeQueries'
import {qs} from '../request/Kernel'
import {useServiceRequest} from './WorkOrderQueryProvider'

type Parameters = {companyId?: number; queryParams: {work_order_id?: number}}

/** Loads the time of all users on one work order. */
export function useTimeTrackingEntries({companyId, queryParams}: Parameters, {enabled}: {enabled: boolean}) {
  const request = useServiceRequest()
  return useQuery({
    queryKey: [TIME_KEY, 'entries', companyId, queryParams],
    queryFn: async () =>
      (await request<TimeEntry[] | undefined>(
        'GET',
        `/time-tracking/companies/${companyId}/entries${qs(queryParams)}`,
      )) ?? [],
    enabled,
  })
}
