import type {EntryNotes, TimeTrackingPreferences} from '@/api-types/time'
import type {AppThunk} from '@/store/thunks'
import {setTimeTrackingPreferences} from '@/store/timecards'
import * as stored from '@/store/timeTracking'
import {displayToast} from '@/store/toast'

import {ApiError} from '../request/ApiError'
import {newPayload} from '../request/Kernel'
import {sendOrFind} from '../request/sendOnce'
import {getWorkOrderTitle} from '../rules/workOrderRules'
import {type Clock, getClock, loadClock, refetchClock, saveTime, showClock} from './clock'
import {
  BREAK_STATE,
  EVENT_TYPE_OFF_DUTY,
  EVENT_TYPE_ON_BREAK,
  EVENT_TYPE_ON_DUTY,
  makeEvent,
  OFF_STATE,
  ON_STATE,
  ownRequest,
  postEvent,
  TIME_FAILED,
  type TimeTrackingEventType,
} from './timeRequests'
import {cleanNotes, idsOf, type Position} from './timeTracking'

const runsElsewhere = (workOrderId: number) =>
  `Your time is now running on ${getWorkOrderTitle(workOrderId)}, so nothing was stopped here.`

/**
 * Saves a change that ends the user's time on a work order. Resolves to whether this has worked. If not, a toast tells the
 * user, and the punch card can be used again.
 */
const saveOrTell =
  (leaving: () => Promise<unknown>, failureText: string): AppThunk<Promise<boolean>> =>
  async dispatch => {
    const reason = await dispatch(saveTime(leaving))
    if (!reason) return true
    dispatch(displayToast(failureText, 'error'))
    dispatch(stored.clearSavingTimeTrackingStatusError())
    return false
  }

/** Makes a thunk that sends a clock event after which the user is on no work order. The event has the time of this call. */
function leaveWith(type: TimeTrackingEventType, fields: object): AppThunk<Promise<true>> {
  const event = makeEvent(type, fields)
  const state =
    type === EVENT_TYPE_OFF_DUTY ? OFF_STATE : type === EVENT_TYPE_ON_BREAK ? BREAK_STATE : ON_STATE
  return async dispatch => {
    await dispatch(postEvent(event))
    dispatch(showClock(state, null))
    return true
  }
}

/** Clocks the user out. */
const clockOut = ({latitude, longitude}: Position) => leaveWith(EVENT_TYPE_OFF_DUTY, {latitude, longitude})

/**
 * Returns the job, work codes and notes that the user keeps after leaving a work order. Right after clocking in, the
 * entry holds the job itself and no `job_id`.
 */
const workOf = (entry: Clock['activeEntry']) => ({
  job_id: entry?.job_id ?? entry?.job?.job_id,
  work_code_ids: idsOf(entry?.work_codes),
  notes: cleanNotes(entry?.notes),
})

/** Returns the type of the next clock event. A user who is on a break stays on it. */
const typeOf = (entry: Clock['activeEntry']) =>
  entry?.event_type === BREAK_STATE ? EVENT_TYPE_ON_BREAK : EVENT_TYPE_ON_DUTY

type Stop = Position & {branchId?: number}

/** Takes the user off the work order, but not off the clock. */
const clockOutOfWorkOrder = ({latitude, longitude, branchId}: Stop, entry: Clock['activeEntry']) =>
  leaveWith(typeOf(entry), {latitude, longitude, ...workOf(entry), branch_id: branchId})

/**
 * Loads the user's preferences for time tracking, once until the sign-out: if they changed, the tiles of the dashboard
 * would move. If the server has none, they are empty, which suits most users.
 */
export const loadPreferences =
  (): AppThunk<Promise<TimeTrackingPreferences>> => async (dispatch, getState) => {
    const held = getState().timecards.preferences.preferences
    if (held) return held
    const loading = dispatch(ownRequest<{preferences?: TimeTrackingPreferences} | undefined>('/preferences'))
    const answer = await loading.catch(error => {
      if (error instanceof ApiError && error.status === 404) return undefined
      throw error
    })
    const preferences = answer?.preferences ?? {}
    dispatch(setTimeTrackingPreferences(preferences))
    return preferences
  }

/** Whether the user's company tracks time by work order. Then nobody is on the clock without a work order. */
const isOnClockByWorkOrder = (): AppThunk<Promise<boolean>> => async dispatch =>
  (await dispatch(loadPreferences())).consuming_product_type === 'WORK_ORDERS'

/**
 * Ends the user's time on the work order that the punch card shows. If their company tracks time by work order, they are
 * clocked out. Resolves to whether this has worked.
 */
export const stopTime =
  (from: Stop): AppThunk<Promise<boolean>> =>
  async dispatch => {
    const {activeEntry: shown} = dispatch(getClock())
    const isStillOnIt = ({activeEntry}: Clock) =>
      Boolean(activeEntry) && activeEntry?.work_order_id === shown?.work_order_id

    const stop = async () => {
      // The time may have been stopped already: on another device, or by an earlier try whose answer got lost.
      const clock = await dispatch(refetchClock())
      if (!isStillOnIt(clock)) return

      const isLeavingClock = await dispatch(isOnClockByWorkOrder())
      await sendOrFind({
        send: () => dispatch(isLeavingClock ? clockOut(from) : clockOutOfWorkOrder(from, clock.activeEntry)),
        find: async () => !isStillOnIt(await dispatch(loadClock())),
      })
    }
    const hasWorked = await dispatch(
      saveOrTell(stop, 'There was a problem stopping time on this work order.'),
    )
    // The user's time was moved to another work order meanwhile. Only the user knows whether it should go on.
    const elsewhere = hasWorked && dispatch(getClock()).activeEntry?.work_order_id
    if (elsewhere) dispatch(displayToast(runsElsewhere(elsewhere), 'warning'))
    return hasWorked
  }

const EVENT_FIELDS = [
  'asset_id',
  'branch_id',
  'job_id',
  'work_order_id',
  'work_code_ids',
  'latitude',
  'longitude',
  'location_name',
]

type Watch = {
  failureText?: string
  /** Whether the event has happened although its answer got lost. */
  hasHappened?: AppThunk<Promise<boolean>>
}

/** Makes a thunk that sends a clock event. The event has the time of this call, however long sending takes. */
export function createEvent(
  type: TimeTrackingEventType,
  fields: object = {},
  {failureText = TIME_FAILED, hasHappened = async () => false}: Watch = {},
): AppThunk<Promise<void>> {
  const {notes} = fields as {notes?: EntryNotes}
  const event = leaveWith(type, {...newPayload(fields, EVENT_FIELDS), notes: cleanNotes(notes)})
  return async dispatch => {
    const send = () => sendOrFind({send: () => dispatch(event), find: () => dispatch(hasHappened)})
    await dispatch(saveOrTell(send, failureText))
  }
}

/** Takes the user off a work order that was completed. Does nothing if the user isn't clocked into it. */
export const clockOutOfWorkOrderConditionally =
  (position: Position, workOrderId?: number, failureText?: string): AppThunk<Promise<void> | null> =>
  dispatch => {
    const {activeEntry} = dispatch(getClock())
    if (!activeEntry || (workOrderId && activeEntry.work_order_id !== workOrderId)) return null
    const {job_id, work_code_ids = []} = workOf(activeEntry)
    const goingOn = {...activeEntry, ...position, job_id, work_code_ids, work_order_id: null}
    const hasHappened: AppThunk<Promise<boolean>> = async dispatch =>
      (await dispatch(loadClock())).activeEntry?.work_order_id !== activeEntry.work_order_id

    return dispatch(isOnClockByWorkOrder()).then(
      isLeavingClock =>
        dispatch(
          isLeavingClock
            ? createEvent(EVENT_TYPE_OFF_DUTY, position, {failureText, hasHappened})
            : createEvent(typeOf(activeEntry), goingOn, {failureText, hasHappened}),
        ),
      () => void dispatch(displayToast(failureText ?? TIME_FAILED, 'error')),
    )
  }
