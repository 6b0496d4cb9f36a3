import type {QueryClient} from '@tanstack/react-query'

import {isFinished} from '@/api/rules/workOrderRules'
import {fetchAssetStatusByAssetId} from '@/api/thunks/assets'
import {storeWorkOrder, loadWorkOrder} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import {reloadLists, showInLists} from '@/components/work-order-list/useWorkOrderRows'
import type {AppThunk} from '@/store/thunks'

/**
 * Shows a work order or an inspection as closed, at once, in its details and in all lists. Loading them again isn't
 * enough: it may fail or bring an old state, and somebody would complete the record a second time.
 */
export const showClosed =
  (closed: WorkOrder, cache: QueryClient): AppThunk<Promise<void>> =>
  async dispatch => {
    dispatch(storeWorkOrder(closed))
    showInLists(cache, closed)
    reloadLists(cache)
    // The completion may have changed the readings of the asset.
    if (closed.asset_id) void dispatch(fetchAssetStatusByAssetId(closed.asset_id)).catch(() => {})
    const loaded = await dispatch(loadWorkOrder(closed.id)).catch(() => closed)
    if (!isFinished(loaded)) dispatch(storeWorkOrder(closed))
  }
