import {WorkOrderPublishers} from '@/api/resources/workOrders'
import {setLoadingByKey, describeRequest, runRequest} from '@/api/thunks/runRequest'
import {WORK_ORDER_STATUS_ID} from '@/api-types/ids'
import {useAppDispatch} from '@/store/hooks'

import {useQueryFor} from './useQueryFor'

/** The first part of the cache keys of these counts. */
export const OPEN_WORK_ORDER_COUNT = 'open-work-order-count'

/**
 * Returns how many open work orders an asset has, or undefined until this is known. Each asset has its own entry in the
 * cache. The store can't be used, because its counts don't say to which asset they belong.
 */
export function useOpenWorkOrderCount(
  assetId: number | undefined,
  {enabled, isSilent}: {enabled: boolean; isSilent: boolean},
) {
  const dispatch = useAppDispatch()

  function fetchCount(asset_id: number) {
    const options = {search: {asset_id}}
    return runRequest(dispatch, WorkOrderPublishers.fetchCounts(options), {
      log: describeRequest('WorkOrderJobs.fetchCounts', 'WorkOrderJobs.fetchCounts', {opts: options}),
      busy: isSilent ? undefined : setLoadingByKey('fetchStatusCounts'),
      success: 'workOrderCounts',
      onSuccess: ({workOrderCounts}) =>
        workOrderCounts.find(({work_order_status_id: id}) => id === WORK_ORDER_STATUS_ID.open)
          ?.status_count ?? 0,
    })
  }

  const {data} = useQueryFor(assetId, [OPEN_WORK_ORDER_COUNT, assetId], fetchCount, {
    enabled,
    // A toast has shown the failure, and the busy overlay must not come back by itself.
    retry: false,
    refetchOnReconnect: false,
    refetchOnWindowFocus: false,
  })
  return data
}
