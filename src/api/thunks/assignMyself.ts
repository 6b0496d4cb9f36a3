import type {WorkOrder} from '@/api-types/workOrders'
import type {AppThunk} from '@/store/thunks'
import {dismissToast} from '@/store/toast'

import {addAssignment, loadWorkOrder} from './workOrders'

/** A work order to which nobody was ever assigned may lack the list. */
export const wasAssignedTo = (
  userId: number | '',
  {user_assignments = []}: Partial<Pick<WorkOrder, 'user_assignments'>>,
) => user_assignments.some(({user}) => user?.user_id === userId)

/**
 * Assigns a work order or an inspection to the signed-in user, who has begun something else with it. Resolves to
 * whether it is now assigned to them, or to undefined if this is unknown. If it is not, the caller tells the user.
 */
export const assignMyself =
  (id: number): AppThunk<Promise<boolean | undefined>> =>
  async (dispatch, getState) => {
    try {
      await dispatch(addAssignment(id))
      return true
    } catch (refusal) {
      dispatch(dismissToast())
      const workOrder = await dispatch(loadWorkOrder(id)).catch(() => undefined)
      if (workOrder) return wasAssignedTo(getState().auth.userId, workOrder)
      return refusal ? false : undefined
    }
  }
