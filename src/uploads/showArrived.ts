import {isRefusal} from '@/api/request/isRefusal'
import {loadWorkOrder} from '@/api/thunks/workOrders'
import {logError} from '@/platform/logError'
import type {AppThunk} from '@/store/thunks'

import {pauseAfter} from './useNextTries'

/**
 * Loads a work order with the photos that have just arrived there. The signal that brought them may be gone by now, and a
 * photo that isn't shown is taken again: this goes on until it has loaded, or its user has left. It shows no failure, which
 * would read as if the photos had not arrived.
 */
export const showArrived =
  (workOrderId: number): AppThunk<Promise<void>> =>
  async dispatch => {
    for (let tries = 0; ; tries++) {
      try {
        await dispatch(loadWorkOrder(workOrderId))
        return
      } catch (error) {
        logError('showArrived', {error, context: {workOrderId}})
        if (isRefusal(error)) return
      }
      await new Promise(resolve => setTimeout(resolve, pauseAfter(tries)))
    }
  }
