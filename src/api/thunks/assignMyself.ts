import type {WorkOrder} from '@/api-types/workOrders'
import type {AppThunk} from '@/store/thunks'
import {dismissToast} from '@/store/toast'

import {addAssignment, fetchWorkOrder} from './workOrders'

export const wasAssignedTo = (userId: number | '', {user_assignments}: WorkOrder) =>
  user_assignments.some(({user}) => user?.user_id === userId)

/**
 * Assigns a work order or an inspection to the signed-in user, who has begun something else with it. Resolves to whether
 * it is theirs now. If not, the caller says so, for the rest has gone well.
 */
export const assignMyself =
  (id: number): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    try {
      await dispatch(addAssignment(id))
      return true
    } catch {
      dispatch(dismissToast())
      const workOrder = await dispatch(fetchWorkOrder(id, true)).catch(() => undefined)
      return workOrder !== undefined && wasAssignedTo(getState().auth.userId, workOrder)
    }
  }
