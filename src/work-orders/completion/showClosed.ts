import type {QueryClient} from '@tanstack/react-query'

import {isFinished} from '@/api/rules/workOrderRules'
import {fetchAssetStatusByAssetId} from '@/api/thunks/assets'
import {keepAnswer, loadWorkOrder} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import {LIST, reloadLists} from '@/components/work-order-list/useWorkOrderRows'
import type {WorkOrderRow} from '@/components/work-order-list/WorkOrdersList'
import type {AppThunk} from '@/store/thunks'

function showInLists(cache: QueryClient, {id, status, work_order_status_id, date_completed}: WorkOrder) {
  const show = (row: WorkOrderRow) =>
    row.id === id ? {...row, status, work_order_status_id, date_completed} : row
  for (const list of Object.values(LIST))
    cache.setQueriesData<WorkOrderRow[]>({queryKey: [list]}, rows => rows?.map(show))
  reloadLists(cache)
}

/**
 * Shows a work order or an inspection as closed, in its details and wherever it is listed. All of that is loaded anew
 * as well, but this may fail, or bring what the server held a moment ago: then somebody would complete it once more.
 */
export const showClosed =
  (closed: WorkOrder, cache: QueryClient): AppThunk<Promise<void>> =>
  async dispatch => {
    dispatch(keepAnswer(closed))
    showInLists(cache, closed)
    // What was read at its end may be what the machine's meters show by now.
    if (closed.asset_id) void dispatch(fetchAssetStatusByAssetId(closed.asset_id)).catch(() => {})
    const loaded = await dispatch(loadWorkOrder(closed.id)).catch(() => closed)
    if (!isFinished(loaded)) dispatch(keepAnswer(closed))
  }
