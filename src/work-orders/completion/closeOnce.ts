import {sendOnce} from '@/api/sendOnce'
import {fetchWorkOrder} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import type {AppThunk} from '@/store/thunks'

import {isFinished} from '../workOrderRules'

export type Update<Changes> = (id: number, changes: Changes) => AppThunk<Promise<WorkOrder>>

export type CloseOnce<Changes> = ReturnType<typeof closeOnce<Changes>>

/**
 * Makes a thunk that closes a work order or an inspection, however often it is called with what one form holds. A second
 * request would raise an inspection's work orders twice.
 */
export function closeOnce<Changes>(id: number, update: Update<Changes>) {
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
        async find() {
          const workOrder = await dispatch(fetchWorkOrder(id, true))
          return isFinished(workOrder) ? workOrder : undefined
        },
      })
}
