import {useQuery} from '@tanstack/react-query'

import type {TimeEntry} from '@/api-types/time'
import type {WorkOrder} from '@/api-types/workOrders'

import {TIME_KEY} from '../cache/timeQueries'
import {getJson} from '../queries/request'
import {withFields} from '../queries/useQueryFor'
import {isRefusal} from '../request/ApiError'
import {qs} from '../request/Kernel'
import {useServiceRequest} from './WorkOrderQueryProvider'

type Parameters = {companyId?: number; queryParams: {work_order_id?: number}}

/** Loads the time of all users on one work order. Where the service has no such list, the work order itself has one. */
export function useTimeTrackingEntries({companyId, queryParams}: Parameters, {enabled}: {enabled: boolean}) {
  const request = useServiceRequest()
  return useQuery({
    queryKey: [TIME_KEY, 'entries', companyId, queryParams],
    async queryFn() {
      const path = `/time-tracking/companies/${companyId}/entries${qs(queryParams)}`
      try {
        return (await request<TimeEntry[] | undefined>('GET', path)) ?? []
      } catch (error) {
        if (!isRefusal(error)) throw error
        const url = `/work-orders/${queryParams.work_order_id}`
        const workOrder = await getJson<Partial<WorkOrder>>({
          url,
          opts: withFields('{time_tracking_entries}'),
        })
        return workOrder.time_tracking_entries ?? []
      }
    },
    enabled,
  })
}
