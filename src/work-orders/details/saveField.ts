import {updateWorkOrder} from '@/api/queries/workOrders'
import {refuse} from '@/api/request/ApiError'
import {sendOrFind} from '@/api/request/sendOnce'
import {setLoadingByKey} from '@/api/thunks/runRequest'
import {storeAndRefetch, loadWorkOrder} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import type {AppThunk} from '@/store/thunks'
import {isSameTime} from '@/utils/isSameTime'

export type FieldChange = Partial<
  Pick<
    WorkOrder,
    | 'asset_id'
    | 'billing_type_id'
    | 'branch_id'
    | 'date_completed'
    | 'description'
    | 'due_date'
    | 'scheduled_date'
    | 'severity_level_id'
    | 'solution'
    | 'urgency_level_id'
  >
>

/**
 * Whether the work order holds the values of a change. Some servers send severity and urgency only as
 * records, without their ids.
 */
export function hasField(workOrder: WorkOrder, change: FieldChange) {
  const held = {
    ...workOrder,
    severity_level_id: workOrder.severity_level?.id,
    urgency_level_id: workOrder.urgency_level?.id,
  }
  return Object.entries(change).every(([field, value]) => {
    const stored = held[field as keyof FieldChange]
    const isDate = field.endsWith('_date') || field === 'date_completed'
    return isDate ? isSameTime(String(stored), String(value)) : stored === value
  })
}

const showBusy = setLoadingByKey('updateWorkOrder')

/**
 * Saves one field. Resolves when the server holds the value. If the answer is lost, this loads
 * the work order to find out.
 */
export const saveField =
  (id: number, change: FieldChange): AppThunk<Promise<WorkOrder>> =>
  async dispatch => {
    dispatch(showBusy(true))
    try {
      return await sendOrFind({
        send: async () => storeAndRefetch(dispatch, await updateWorkOrder(id, change)),
        async find() {
          const workOrder = await dispatch(loadWorkOrder(id))
          return hasField(workOrder, change) ? workOrder : undefined
        },
      })
    } finally {
      dispatch(showBusy(false))
    }
  }

const CONFLICT = 'A colleague has changed this text. Saving again replaces what they wrote.'

/**
 * Saves a text that the user has edited. If a colleague has changed the text since the user has seen it, this refuses.
 * When the user saves again, it replaces the colleague's text.
 */
export const saveText =
  (id: number, field: 'description' | 'solution', text: string, seen: string): AppThunk<Promise<WorkOrder>> =>
  async dispatch => {
    const workOrder = await dispatch(loadWorkOrder(id))
    const held = workOrder[field] ?? ''
    if (held === text) return workOrder
    if (held !== seen) refuse(CONFLICT)
    return dispatch(saveField(id, {[field]: text}))
  }
