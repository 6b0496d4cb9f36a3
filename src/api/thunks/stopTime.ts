import type {EntryNotes, TimeTrackingPreferences} from '@/api-types/time'
import type {AppDispatch, AppThunk} from '@/store/thunks'
import {setTimeTrackingPreferences} from '@/store/timecards'
import * as stored from '@/store/timeTracking'
import {dismissError, displayToast} from '@/store/toast'

import {noteChange} from '../request/changesUnderWay'
import {ApiError} from '../request/fetchAndValidate'
import {newPayload} from '../request/Kernel'
import {sendOrFind} from '../request/sendOnce'
import {soon} from '../request/soon'
import {getWorkOrderTitle} from '../rules/workOrderRules'
import {
  type ActiveEntry,
  BREAK_STATE,
  type Clock,
  EVENT_TYPE_OFF_DUTY,
  EVENT_TYPE_ON_BREAK,
  EVENT_TYPE_ON_DUTY,
  loadClock,
  makeEvent,
  OFF_STATE,
  ownRequest,
  postEvent,
  TIME_FAILED,
  type TimeTrackingEventType,
} from './timeRequests'
import {cleanNotes, idsOf, isSaving, type Position, showClock} from './timeTracking'

const runsElsewhere = (workOrderId: number) =>
  `Your time is now running on ${getWorkOrderTitle(workOrderId)}, so nothing was stopped here.`

/**
 * Runs `stopping` and shows the clock that it returns. Resolves to whether this has worked. After a failure, a toast
 * tells the user, and the punch card can be used again.
 */
async function stop(dispatch: AppDispatch, stopping: AppThunk<Promise<Clock>>) {
  if (dispatch(isSaving())) return false
  dispatch(dismissError()) // of an earlier try
  dispatch(stored.savingTimeTrackingStatus())
  try {
    const clock = await noteChange(dispatch(stopping))
    dispatch(showClock(clock))
    dispatch(stored.savedTimeTrackingStatus())
    // The user's time was moved to another work order meanwhile. Only the user knows whether it should go on.
    const elsewhere = clock.activeEntry?.work_order_id
    if (elsewhere) dispatch(displayToast(runsElsewhere(elsewhere), 'warning'))
    return true
  } catch {
    dispatch(displayToast('There was a problem stopping time on this work order.', 'error'))
    dispatch(stored.clearSavingTimeTrackingStatusError())
    return false
  }
}

/** Clocks the user out. */
const clockOut = ({latitude, longitude}: Position) =>
  postEvent(makeEvent(EVENT_TYPE_OFF_DUTY, {latitude, longitude}))

/**
 * Returns the job, work codes and notes that the user keeps after leaving a work order. Right after clocking in, the
 * entry holds the job itself and no `job_id`.
 */
const workOf = (entry: ActiveEntry) => ({
  job_id: entry?.job_id ?? entry?.job?.job_id,
  work_code_ids: idsOf(entry?.work_codes),
  notes: cleanNotes(entry?.notes),
})

/** Returns the type of the next clock event. A user who is on a break stays on it. */
const typeOf = (entry: ActiveEntry) =>
  entry?.event_type === BREAK_STATE ? EVENT_TYPE_ON_BREAK : EVENT_TYPE_ON_DUTY

type Stop = Position & {branchId?: number}

/** Takes the user off the work order, but not off the clock. */
const clockOutOfWorkOrder = ({latitude, longitude, branchId}: Stop, entry: ActiveEntry) =>
  postEvent(makeEvent(typeOf(entry), {latitude, longitude, ...workOf(entry), branch_id: branchId}))

/** Returns the user's preferences for time tracking. If the server has none, they are empty, which suits most users. */
const getPreferences = (): AppThunk<Promise<TimeTrackingPreferences>> => async (dispatch, getState) => {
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

/** Loads what stopping the time needs. Call it as soon as time runs: later there may be no connection. */
export const prepareToStop = (): AppThunk<Promise<void>> => async dispatch => {
  await dispatch(getPreferences()).catch(() => undefined) // When the time is stopped, they are asked for again.
}

/** Whether the user's company tracks time by work order. Then nobody is on the clock without a work order. */
const isOnClockByWorkOrder = (): AppThunk<Promise<boolean>> => async dispatch =>
  (await dispatch(getPreferences())).consuming_product_type === 'WORK_ORDERS'

/**
 * Loads the clock. If this fails or takes longer than five seconds, returns the stored one: a bad connection must not
 * keep users from going home.
 */
const loadClockOrHeld = (): AppThunk<Promise<Clock>> => async (dispatch, getState) =>
  (await soon(dispatch(loadClock()))) ?? getState().workOrders.timeTrackingStatus

/**
 * Ends the user's time on the work order that the punch card shows. If their company tracks time by work order, they are
 * clocked out. Resolves to whether this has worked.
 */
export const stopTime =
  (from: Stop): AppThunk<Promise<boolean>> =>
  (dispatch, getState) => {
    const {activeEntry: shown} = getState().workOrders.timeTrackingStatus
    const isStillOnIt = ({activeEntry}: Clock) =>
      Boolean(activeEntry) && activeEntry?.work_order_id === shown?.work_order_id

    return stop(dispatch, async () => {
      // The time may have been stopped already: on another device, or by an earlier try whose answer got lost.
      const clock = await dispatch(loadClockOrHeld())
      if (!isStillOnIt(clock)) return clock

      const isLeavingClock = await dispatch(isOnClockByWorkOrder())
      return sendOrFind<Clock>({
        async send() {
          await dispatch(isLeavingClock ? clockOut(from) : clockOutOfWorkOrder(from, clock.activeEntry))
          return {status: isLeavingClock ? OFF_STATE : clock.status, activeEntry: null}
        },
        async find() {
          const now = await dispatch(loadClock())
          return isStillOnIt(now) ? undefined : now
        },
      })
    })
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
  const event = postEvent(makeEvent(type, {...newPayload(fields, EVENT_FIELDS), notes: cleanNotes(notes)}))
  return async dispatch => {
    try {
      await sendOrFind({send: () => dispatch(event).then(() => true), find: () => dispatch(hasHappened)})
      dispatch(stored.setActiveTimeTrackingEntry(null))
      dispatch(stored.savedTimeTrackingStatus())
    } catch {
      dispatch(displayToast(failureText, 'error'))
    }
  }
}

/** Takes the user off a work order that was completed. Does nothing if the user isn't clocked into it. */
export const clockOutOfWorkOrderConditionally =
  (position: Position, workOrderId?: number, failureText?: string): AppThunk<Promise<void> | null> =>
  (dispatch, getState) => {
    const {activeEntry} = getState().workOrders.timeTrackingStatus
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
