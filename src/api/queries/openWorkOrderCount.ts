import {WorkOrderPublishers} from '@/api/resources/workOrders'
import {byKey, describe, follow} from '@/api/thunks/follow'
import {WORK_ORDER_STATUS_ID} from '@/api-types/ids'
import {useAppDispatch} from '@/store/hooks'

import {useQueryFor} from './useQueryFor'

/** What the keys of the counts begin with. */
export const OPEN_WORK_ORDER_COUNT = 'open-work-order-count'

/**
 * How many open work orders an asset has; nothing until it is known. Each asset has an answer of its own: the store
 * holds only the counts that came last, whose asset nobody can tell.
 */
export function useOpenWorkOrderCount(
  assetId: number | undefined,
  {enabled, isSilent}: {enabled: boolean; isSilent: boolean},
) {
  const dispatch = useAppDispatch()

  function fetchCount(asset_id: number) {
    const options = {search: {asset_id}}
    return follow(dispatch, WorkOrderPublishers.fetchCounts(options), {
      log: describe('WorkOrderJobs.fetchCounts', 'WorkOrderJobs.fetchCounts', {opts: options}),
      busy: isSilent ? undefined : byKey('fetchStatusCounts'),
      success: 'workOrderCounts',
      onSuccess: ({workOrderCounts}) =>
        workOrderCounts.find(({work_order_status_id: id}) => id === WORK_ORDER_STATUS_ID.open)
          ?.status_count ?? 0,
    })
  }

  const {data} = useQueryFor(assetId, [OPEN_WORK_ORDER_COUNT, assetId], fetchCount, {
    enabled,
    // Its failure was shown, and the busy overlay must not return by itself.
    retry: false,
    refetchOnReconnect: false,
    refetchOnWindowFocus: false,
  })
  return data
}
