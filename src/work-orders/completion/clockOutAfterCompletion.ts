import {clockOutOfWorkOrderConditionally} from '@/api/thunks/stopTime'
import {fetchTimeTrackingStatus} from '@/api/thunks/timeTracking'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'

type Position = {latitude?: number; longitude?: number}

/**
 * Ends the user's time on a record that was just completed, if it runs there. `name` is what the user calls the record:
 * "INSP-84". It first asks the server, because the store may hold an old state of the clock, or none.
 */
export const clockOutAfterCompletion =
  (id: number, name: string, position: Position): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const isClockKnown = await dispatch(fetchTimeTrackingStatus())
    // The user may be clocking out or starting a break right now. An event that followed would put them back on the clock.
    while (getState().workOrders.timeTrackingStatus.saving)
      await new Promise(resolve => setTimeout(resolve, 500))
    if (isClockKnown) {
      const isStillOnClock = `${name} is complete, but your time on it is still running.`
      await dispatch(clockOutOfWorkOrderConditionally(position, id, isStillOnClock))
    } else {
      dispatch(displayToast(`${name} is complete, but your time on it may still be running.`, 'error'))
    }
  }
