import {sendOnce} from '@/api/request/sendOnce'
import {isFinished} from '@/api/rules/workOrderRules'
import {loadWorkOrder} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import type {AppThunk} from '@/store/thunks'
import {isSameTime} from '@/utils/isSameTime'

/** The changes that close a record, as far as the record must hold them afterwards. */
export type Closing = {
  date_completed?: string
  hours_at_service?: number | null
  mileage_at_service?: number | null
  closing_args?: {assign_to_work_order_id?: number; [other: string]: unknown}
}

export type Update<Changes> = (id: number, changes: Changes) => AppThunk<Promise<WorkOrder>>

export type CloseOnce<Changes extends Closing> = ReturnType<typeof closeOnce<Changes>>

/** Whether this request has closed the work order. If a colleague was faster, it holds other values. */
function isDoneBy(changes: Closing, workOrder: WorkOrder) {
  const isHeld = (sent: number | null | undefined, held: number | null) =>
    sent == null || Math.abs(sent - (held ?? Infinity)) < 1 // servers round
  const parentId = changes.closing_args?.assign_to_work_order_id
  return (
    isFinished(workOrder) &&
    (!changes.date_completed || isSameTime(changes.date_completed, workOrder.date_completed ?? '')) &&
    isHeld(changes.hours_at_service, workOrder.hours_at_service) &&
    isHeld(changes.mileage_at_service, workOrder.mileage_at_service) &&
    (!parentId || parentId === workOrder.parent_work_order_id)
  )
}

/**
 * Makes a thunk for one form. It closes a work order or an inspection only once, however often it is called. A second
 * request would create the work orders for an inspection's failed items twice.
 */
export function closeOnce<Changes extends Closing>(id: number, update: Update<Changes>) {
  const sendChanges = sendOnce<Changes, WorkOrder>()

  return (changes: Changes, check: () => Promise<void>): AppThunk<ReturnType<typeof sendChanges>> =>
    dispatch =>
      sendChanges(changes, {
        check,
        async send() {
          const workOrder = await dispatch(update(id, changes))
          if (!isFinished(workOrder)) throw new Error('The server has left it open.')
          return workOrder
        },
        async find(sent) {
          const workOrder = await dispatch(loadWorkOrder(id))
          return isDoneBy(sent, workOrder) ? workOrder : undefined
        },
      })
}
