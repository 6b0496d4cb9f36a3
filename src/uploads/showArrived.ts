import {fetchWorkOrder} from '@/api/thunks/workOrders'
import type {AppThunk} from '@/store/thunks'

import {pauseAfter} from './useNextTries'

/**
 * Loads a work order with the photos that have just arrived there. The signal that brought them may be gone by now, and a
 * photo that isn't shown is taken again: this goes on until it has loaded, or its user has left.
 */
export const showArrived =
  (workOrderId: number): AppThunk<Promise<void>> =>
  async dispatch => {
    for (let tries = 0; ; tries++) {
      try {
        await dispatch(fetchWorkOrder(workOrderId, true))
        return
      } catch (refusal) {
        if (refusal) return
      }
      await new Promise(resolve => setTimeout(resolve, pauseAfter(tries)))
    }
  }
