import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {explain} from '@/api/request/ApiError'
import {expectRecord} from '@/api/request/send'
import {sendOrFind} from '@/api/request/sendOnce'
import {WorkOrderEndpoints} from '@/api/resources/workOrders'
import {loadAsset} from '@/api/thunks/assets'
import {assignMyself, wasAssignedTo} from '@/api/thunks/assignMyself'
import {setLoadingByKey} from '@/api/thunks/runRequest'
import {fetchWorkOrders} from '@/api/thunks/workOrders'
import {SEVERITY_LEVEL_ID, URGENCY_LEVEL_ID, WORK_ORDER_STATUS_ID, WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import type {WorkOrder} from '@/api-types/workOrders'
import {logError} from '@/platform/logError'
import type {AppThunk} from '@/store/thunks'
import {dismissError, displayToast} from '@/store/toast'

import {isHired} from './isHired'

const NOT_OPENED = 'The inspection could not be opened.'
const NOT_OURS = 'This asset is on rent from another company, which inspects it.'

const findOpen =
  (assetId: number): AppThunk<Promise<WorkOrder | undefined>> =>
  async dispatch => {
    const search = {
      asset_id: assetId,
      work_order_type_id: WORK_ORDER_TYPE_ID.inspection,
      work_order_status_id: WORK_ORDER_STATUS_ID.open,
    }
    return (await dispatch(fetchWorkOrders(search)))[0]
  }

/** Starts a new inspection. */
export const createInspection =
  (assetId: number, branchId?: number | null): AppThunk<Promise<WorkOrder>> =>
  dispatch => {
    const inspection = {
      asset_id: assetId,
      branch_id: branchId ?? undefined,
      description: ['Manually triggered inspection for Asset', assetId].filter(Boolean).join(' '),
      severity_level_id: SEVERITY_LEVEL_ID.softDown,
      urgency_level_id: URGENCY_LEVEL_ID.medium,
      work_order_status_id: WORK_ORDER_STATUS_ID.open,
      work_order_type_id: WORK_ORDER_TYPE_ID.inspection,
    }
    return sendOrFind({
      async send() {
        const created = await expectRecord<WorkOrder>(WorkOrderEndpoints.create(inspection))
        if (!created.id) throw new Error('The answer holds no inspection.')
        return created
      },
      find: () => dispatch(findOpen(assetId)),
    })
  }

/** Whether this user has started the inspection earlier, but the assignment to the user failed. */
const isLeftUnassigned = (inspection: WorkOrder, userId: number | '') =>
  inspection.creator_user?.user_id === userId && !wasAssignedTo(userId, inspection)

/** Opens the asset's open inspection. If there is none, starts one and assigns it to the user. Shows its own errors. */
export const findOpenInspection =
  (
    assetId: number,
    branchId: number | null | undefined,
    navigateToWorkOrder: (workOrderId: number) => void,
  ): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const {auth, loading} = getState()
    const key = `findOpenInspection ${assetId}`
    // The busy overlay disappears after a while. A second press would then start a second inspection.
    if (key in loading.fetchesInProgress)
      return dispatch(displayToast('The inspection of this asset is still being opened.', 'info'))

    const showBusy = setLoadingByKey(key)
    dispatch(dismissError()) // of the last try
    dispatch(showBusy(true))
    try {
      const found = await dispatch(findOpen(assetId))
      if (!found) {
        // An inspection of a hired asset would go to its owner, and this user couldn't see it. An asset from a list may
        // lack its owner, so it is loaded first.
        if (isHired(await dispatch(loadAsset(assetId)))) return dispatch(displayToast(NOT_OURS, 'info'))
        AnalyticsEventCatalog.events.inspections.touchSubmitInspection({
          asset_id: assetId,
          branch_id: branchId ?? '',
        })
      }
      const {id} = found ?? (await dispatch(createInspection(assetId, branchId)))
      // The assignment comes first, because the next screen shows who is assigned.
      const needsAssignment = !found || isLeftUnassigned(found, auth.userId)
      const isAssigned = !needsAssignment || (await dispatch(assignMyself(id)))
      navigateToWorkOrder(id)
      if (isAssigned === false)
        dispatch(displayToast(`INSP-${id} is open, but you are not assigned to it.`, 'warning'))
    } catch (error) {
      logError('findOpenInspection', {error, context: {assetId}})
      dispatch(displayToast(explain(error, NOT_OPENED), 'error'))
    } finally {
      dispatch(showBusy(false))
    }
  }
