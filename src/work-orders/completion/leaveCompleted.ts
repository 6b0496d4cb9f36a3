import {clockOutOfWorkOrderConditionally} from '@/api/thunks/stopTime'
import {fetchTimeTrackingStatus} from '@/api/thunks/timeTracking'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'

type Position = {latitude?: number; longitude?: number}

/**
 * Takes the user off what they have just completed, if their time runs on it. `name` is what they call it: "INSP-84".
 * What the store knows of the clock is as old as the form, or nothing, had it been out of reach then.
 */
export const leaveCompleted =
  (id: number, name: string, position: Position): AppThunk<Promise<void>> =>
  async dispatch => {
    const isClockKnown = await dispatch(fetchTimeTrackingStatus())
    if (isClockKnown) {
      const isStillOnClock = `${name} is complete, but your time on it is still running.`
      await dispatch(clockOutOfWorkOrderConditionally(position, id, isStillOnClock))
    } else {
      dispatch(displayToast(`${name} is complete, but your time on it may still be running.`, 'warning'))
    }
  }
