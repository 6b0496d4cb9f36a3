import {WorkOrderPublishers} from '@/api/resources/workOrders'
import {XFieldsMasks} from '@/api/resources/XFieldsMasks'
import {
  isClosedWorkOrderAssignment,
  isOpenWorkOrderAssignment,
  sortWorkOrdersByDate,
} from '@/api/rules/workOrderRules'
import {fetchAssetsByAssetIds, fetchBatchedAssetStatuses} from '@/api/thunks/assets'
import {setLoadingByKey, runRequest} from '@/api/thunks/runRequest'
import {WORK_ORDER_STATUS_ID, type WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import {logError} from '@/platform/logError'
import type {AppThunk} from '@/store/thunks'

import type {WorkOrderRow} from './WorkOrdersList'

/** Loads the assets of the rows into the store, for the screens that a row opens. Runs in the background. */
const loadAssetsOf =
  (workOrders: WorkOrderRow[]): AppThunk =>
  dispatch => {
    const assetIds = workOrders.flatMap(({asset_id}) => asset_id || [])
    if (assetIds.length === 0) return
    dispatch(fetchBatchedAssetStatuses({assetIds})).catch(error =>
      logError('fetchBatchedAssetStatuses', {error}),
    )
    void dispatch(fetchAssetsByAssetIds({assetIds}))
  }

/** Loads the open work orders of the signed-in user, or the closed ones to which they were assigned. */
export const fetchUserAssignments =
  (
    statusId: WORK_ORDER_STATUS_ID.open | WORK_ORDER_STATUS_ID.closed,
    typeId: WORK_ORDER_TYPE_ID | undefined,
    isRefreshing: boolean,
  ): AppThunk<Promise<WorkOrderRow[]>> =>
  (dispatch, getState) => {
    const {userId} = getState().auth
    const params = {search: {work_order_type_id: typeId, work_order_status_id: [statusId]}}
    const isListed =
      statusId === WORK_ORDER_STATUS_ID.open ? isOpenWorkOrderAssignment : isClosedWorkOrderAssignment
    return runRequest(dispatch, WorkOrderPublishers.fetchUserAssignments(userId, params), {
      log: {
        label: `fetchUserAssignments( ${userId} )`,
        context: {name: 'fetchUserAssignments', arguments: [{userId}, {params}]},
      },
      busy: setLoadingByKey('fetchUserAssignments', isRefreshing),
      success: 'userAssignments',
      onSuccess({userAssignments}) {
        const workOrders = userAssignments
          .filter(isListed)
          .map(({id, work_order}) => ({...work_order!, assignment_id: id}))
        dispatch(loadAssetsOf(workOrders))
        return sortWorkOrdersByDate(workOrders)
      },
    })
  }

/** Loads all open work orders of the branches. */
export const fetchAllWorkOrdersByBranch =
  (
    branchIds: number[],
    typeId: WORK_ORDER_TYPE_ID | undefined,
    isRefreshing: boolean,
  ): AppThunk<Promise<WorkOrderRow[]>> =>
  dispatch => {
    const options = {
      search: {
        work_order_type_id: typeId,
        work_order_status_id: WORK_ORDER_STATUS_ID.open,
        branch_id: branchIds,
      },
      headers: {'X-Fields': XFieldsMasks.workOrders.list},
    }
    return runRequest(dispatch, WorkOrderPublishers.fetchAll(options), {
      log: {label: `WorkOrders.fetchAll( ${JSON.stringify(options)} )`},
      busy: setLoadingByKey('fetchAllWorkOrdersByBranch', isRefreshing),
      success: 'workOrders',
      onSuccess({workOrders}) {
        dispatch(loadAssetsOf(workOrders))
        return sortWorkOrdersByDate(workOrders)
      },
    })
  }
