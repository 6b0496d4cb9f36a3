import {isRefusal} from '@/api/request/isRefusal'
import {loadWorkOrder} from '@/api/thunks/workOrders'
import {logError} from '@/platform/logError'
import type {AppThunk} from '@/store/thunks'

import {pauseAfter} from './useNextTries'

/**
 * Loads a work order again when its photos have been uploaded, so that it shows them. Users take a missing photo again,
 * so this tries until the work order is loaded, the server refuses, or the user signs out. It shows no error, because
 * users would think that the photos had not arrived.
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
