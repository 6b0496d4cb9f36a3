import {isRefusal} from '@/api/request/isRefusal'
import {loadWorkOrder} from '@/api/thunks/workOrders'
import {logError} from '@/platform/logError'
import type {AppThunk} from '@/store/thunks'

import {storedNamesOf} from './bringPhoto'
import {pauseAfter} from './useNextTries'

/**
 * Loads a work order again when its photos have been uploaded, so that it shows them. Users take a missing photo again,
 * so this tries until the work order is loaded, the server refuses, or the user signs out. It shows no error, because
 * users would think that the photos had not arrived.
 */
export const showArrived =
  (workOrderId: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    for (let tries = 0; ; tries++) {
      let pause = pauseAfter(tries)
      try {
        const loaded = await dispatch(loadWorkOrder(workOrderId))
        const shown = storedNamesOf(getState().workOrders.byId[workOrderId])
        if (storedNamesOf(loaded).every(name => shown.includes(name))) return
        // The user has changed the work order during the load, so the store has ignored the answer. They may go on with
        // that for long, and the line may be slow.
        pause /= 30
      } catch (error) {
        logError('showArrived', {error, context: {workOrderId}})
        if (isRefusal(error)) return
      }
      await new Promise(resolve => setTimeout(resolve, pause))
    }
  }
