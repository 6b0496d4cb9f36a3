import {sendOnce} from '@/api/sendOnce'
import {fetchWorkOrder, updateInspection} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import type {AppThunk} from '@/store/thunks'

import {isFinished} from '../workOrderRules'
import type {InspectionChanges} from './completionForm'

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
        async find() {
          const inspection = await dispatch(fetchWorkOrder(id, true))
          return isFinished(inspection) ? inspection : undefined
        },
      })
}
