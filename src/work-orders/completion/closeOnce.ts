import {sendOnce} from '@/api/sendOnce'
import {fetchWorkOrder, updateInspection} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import type {AppThunk} from '@/store/thunks'

import {isFinished} from '../workOrderRules'
import type {InspectionChanges} from './completionForm'

/** What a colleague has entered, who was faster, differs from what the request said. */
function isDoneBy(changes: InspectionChanges, inspection: WorkOrder) {
  const isHeld = (sent: number | null, held: number | null) =>
    sent === null || Math.abs(sent - (held ?? Infinity)) < 1 // servers round
  const {assign_to_work_order_id: parentId} = changes.closing_args
  return (
    isFinished(inspection) &&
    isHeld(changes.hours_at_service, inspection.hours_at_service) &&
    isHeld(changes.mileage_at_service, inspection.mileage_at_service) &&
    (!parentId || parentId === inspection.parent_work_order_id)
  )
}

/**
 * Makes a thunk that closes an inspection, however often it is called with what one form holds. A second request would
 * raise its work orders twice.
 */
export function closeOnce(id: number) {
  const sendChanges = sendOnce<InspectionChanges, WorkOrder>()

  return (changes: InspectionChanges, check: () => Promise<void>): AppThunk<ReturnType<typeof sendChanges>> =>
    dispatch =>
      sendChanges(changes, {
        check,
        async send() {
          const inspection = await dispatch(updateInspection(id, changes))
          if (!isFinished(inspection)) throw new Error('The server has left the inspection open.')
          return inspection
        },
        async find(sent) {
          const inspection = await dispatch(fetchWorkOrder(id, true))
          return isDoneBy(sent, inspection) ? inspection : undefined
        },
      })
}
