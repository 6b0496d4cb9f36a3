import type {TimeTrackingState} from '@/api-types/time'
import {SIGN_IN_ENDED} from '@/identity/errors'
import type {StoreState} from '@/store/rootReducer'
import type {AppThunk} from '@/store/thunks'
import * as stored from '@/store/timeTracking'

import {ApiError, refusalOf, isRefusal} from '../request/ApiError'
import {trackChange} from '../request/pendingChanges'
import {withTimeout} from '../request/withTimeout'
import {BREAK_STATE, changesSent, loadNewestEntry, loadStatus, ON_STATE, TIME_FAILED} from './timeRequests'

/**
 * The signed-in user's clock: whether they are on it, and what they are working on. It is stored once, as
 * `workOrders.timeTrackingStatus`. Work orders, time cards and the location tracker read it there.
 */
export type Clock = Pick<StoreState['workOrders']['timeTrackingStatus'], 'status' | 'activeEntry'>

export const getClock = (): AppThunk<Clock> => (_, getState) => getState().workOrders.timeTrackingStatus

/**
 * Loads the clock into the store: first whether the user is on it, then what they are working on. Rejects if one of the
 * two can't be loaded. With `isWorkNeeded: false`, the work is loaded only if it is unknown or out of date.
 */
export const loadClock =
  ({isWorkNeeded = true} = {}): AppThunk<Promise<Clock>> =>
  async dispatch => {
    const before = changesSent
    const answer = await dispatch(loadStatus())
    if (changesSent !== before) return dispatch(loadClock({isWorkNeeded}))
    const {status: known, activeEntry} = dispatch(getClock())
    // An empty answer changes nothing. A user who has never clocked in may get one.
    const status = {time_tracking_state: 'NONE' as const, ...known, ...answer}
    const state = ([ON_STATE, BREAK_STATE] as const).find(one => one === status.time_tracking_state)
    const isNews = known?.time_tracking_state !== status.time_tracking_state
    dispatch(stored.setTimeTrackingStatus(status))
    if (!state) dispatch(stored.setActiveTimeTrackingEntry(null))
    // Known work stays until the newer work is loaded: users must be able to stop it on a bad connection, too. It gets the
    // new state, so that this doesn't end a break.
    else if (isNews)
      dispatch(
        stored.setActiveTimeTrackingEntry(activeEntry ? {...activeEntry, event_type: state} : undefined),
      )

    if (state && (isWorkNeeded || isNews || activeEntry === undefined)) {
      const newest = await dispatch(loadNewestEntry())
      if (changesSent !== before) return dispatch(loadClock({isWorkNeeded}))
      dispatch(stored.setActiveTimeTrackingEntry(newest))
    }
    return dispatch(getClock())
  }

/**
 * Loads the clock again, because the shown one may be out of date. If this fails or takes longer than five seconds,
 * resolves to the shown one: a bad connection must not keep users from going home. It shows no failure: after a change,
 * users would think that it was not saved.
 */
export const refetchClock =
  (options?: {isWorkNeeded?: boolean}): AppThunk<Promise<Clock>> =>
  async dispatch => {
    await withTimeout(dispatch(loadClock(options)))
    return dispatch(getClock())
  }

/** Shows a change of the clock that the server has confirmed. */
export const showClock =
  (time_tracking_state: TimeTrackingState, activeEntry: Clock['activeEntry']): AppThunk =>
  dispatch => {
    dispatch(stored.setTimeTrackingStatus({time_tracking_state, status_date: new Date().toISOString()}))
    dispatch(stored.setActiveTimeTrackingEntry(activeEntry))
  }

export const NOT_CONFIRMED =
  'Your time may not be saved yet. Please check your connection and try again: nothing is counted twice.'

/**
 * Returns why time was not saved, for the user to read. Returns undefined if the server refused it without a word: then
 * the reason is a locked pay period.
 */
export function reasonOf(error: unknown) {
  const words = refusalOf(error)
  if (words === SIGN_IN_ENDED) return words
  if (!(error instanceof ApiError)) return NOT_CONFIRMED
  return isRefusal(error) && error.status !== 401 ? words : TIME_FAILED
}

/**
 * Saves a change of the user's time. Meanwhile, `saving` is true, and all screens that could change the time wait.
 * Resolves to undefined, or to the reason if it isn't saved. `wordless` is the reason if the server gives none.
 */
export const saveTime =
  (change: () => Promise<unknown>, wordless = stored.LOCKED_PERIOD): AppThunk<Promise<string | undefined>> =>
  async dispatch => {
    dispatch(stored.savingTimeTrackingStatus())
    try {
      await trackChange(change())
      dispatch(stored.savedTimeTrackingStatus())
      return undefined
    } catch (error) {
      const reason = reasonOf(error) ?? wordless
      dispatch(stored.savingTimeTrackingStatusError(reason))
      return reason
    }
  }
