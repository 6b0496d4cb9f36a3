import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {SEVERITY_LEVEL_ID, URGENCY_LEVEL_ID, WORK_ORDER_STATUS_ID, WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import {byKey, describe, follow, isReported} from '@/api/thunks/follow'
import {addAssignment, fetchWorkOrders} from '@/api/thunks/workOrders'
import {WorkOrderPublishers} from '@/api/workOrders'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'

type Navigate = (workOrderId: number) => void

const LOOKUP_FAILED = 'The inspections of this asset could not be loaded. Please try again.'

/** Starts a new inspection and assigns it to the signed-in user. */
export const createInspection =
  (assetId: number, branchId: number | null | undefined, navigateToWorkOrder: Navigate): AppThunk =>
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
    follow(dispatch, WorkOrderPublishers.create(inspection), {
      log: describe(`createWorkOrder( ${JSON.stringify(inspection)} )`, 'createWorkOrder', {
        assetId,
        branchId,
      }),
      busy: byKey('createWorkOrder'),
      success: 'workOrder',
      onSuccess({workOrder: {id}}) {
        // Assigned first: what is shown next tells whose it is.
        void dispatch(addAssignment(id))
          .catch(isReported)
          .then(() => navigateToWorkOrder(id))
      },
    }).catch(isReported)
  }

/** Opens the asset's open inspection, or a new one where it has none. */
export const findOpenInspection =
  (assetId: number, branchId: number | null | undefined, navigateToWorkOrder: Navigate): AppThunk =>
  dispatch => {
    const search = {
      asset_id: assetId,
      work_order_type_id: WORK_ORDER_TYPE_ID.inspection,
      work_order_status_id: WORK_ORDER_STATUS_ID.open,
    }
    dispatch(fetchWorkOrders(search)).then(
      ([inspection]) => {
        if (inspection) return navigateToWorkOrder(inspection.id)
        AnalyticsEventCatalog.events.inspections.touchSubmitInspection({
          asset_id: assetId,
          branch_id: branchId ?? '',
        })
        dispatch(createInspection(assetId, branchId, navigateToWorkOrder))
      },
      // Reads may fail without a word, but here somebody has pressed a button.
      (answer?: {message?: unknown}) =>
        dispatch(displayToast(typeof answer?.message === 'string' ? answer.message : LOOKUP_FAILED, 'error')),
    )
  }
