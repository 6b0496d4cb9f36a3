import type {EntryNotes, TimeTrackingJob, WorkCode} from '@/api-types/time'
import {SIGN_IN_ENDED} from '@/identity/errors'
import type {AppDispatch, AppThunk} from '@/store/thunks'
import * as stored from '@/store/timeTracking'
import {displayToast} from '@/store/toast'
import {formatNotes} from '@/utils/formatNotes'

import {noteChange} from '../request/changesUnderWay'
import {ApiError, refusalOf, refuse, safeGuardString} from '../request/fetchAndValidate'
import {isRefusal} from '../request/isRefusal'
import {soon} from '../request/soon'
import {addOnce, clockOnce, replaceEntry, type Revision} from './timeOnce'
import {
  BREAK_STATE,
  type Clock,
  EVENT_TYPE_ON_DUTY,
  loadClock,
  makeEvent,
  ON_STATE,
  SOURCE_APPLICATION_ID,
  TIME_FAILED,
  TIME_TRACKING_EVENT_TYPES,
  type TimeTrackingEventType,
} from './timeRequests'

/** The signed-in user's clock, for work orders. Promises that resolve to a boolean never reject. */

export type Position = {latitude?: number | null; longitude?: number | null}

export function cleanNotes(notes?: EntryNotes) {
  const text = formatNotes(notes)
  return text && safeGuardString(text)
}

export const showClock =
  ({status, activeEntry}: Clock): AppThunk =>
  dispatch => {
    dispatch(stored.setTimeTrackingStatus(status))
    dispatch(stored.setActiveTimeTrackingEntry(activeEntry))
  }

/**
 * Loads the user's clock. Resolves to whether this has succeeded. Until the first success the stored status is null: it
 * is unknown whether the user's time is running.
 */
export const fetchTimeTrackingStatus = (): AppThunk<Promise<boolean>> => async (dispatch, getState) => {
  dispatch(stored.fetchingTimeTrackingStatus())
  try {
    dispatch(showClock(await dispatch(loadClock())))
    return true
  } catch {
    dispatch(displayToast('There was a problem getting the users time tracking status.', 'error'))
    // The punch card waits until an entry is set. It goes on showing the earlier one.
    dispatch(stored.setActiveTimeTrackingEntry(getState().workOrders.timeTrackingStatus.activeEntry))
    return false
  }
}

/** Loads the clock in the background. It shows no failure: after a change, users would think that it was not saved. */
export const refetchClock = (): AppThunk<Promise<void>> => dispatch =>
  dispatch(loadClock()).then(
    clock => dispatch(showClock(clock)),
    () => {},
  )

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

/** Whether a change is being saved. Buttons may be pressed a second time before the screen is drawn again. */
export const isSaving = (): AppThunk<boolean> => (_, getState) =>
  getState().workOrders.timeTrackingStatus.saving

/** Saves a change of the user's time. Resolves to whether it is saved. If not, the form shows why. */
async function save(
  dispatch: AppDispatch,
  saving: AppThunk<Promise<unknown>>,
  onSaved: () => void = () => {},
) {
  if (dispatch(isSaving())) return false
  dispatch(stored.savingTimeTrackingStatus())
  try {
    await noteChange(dispatch(saving))
    onSaved()
    dispatch(stored.savedTimeTrackingStatus())
    return true
  } catch (error) {
    dispatch(stored.savingTimeTrackingStatusError(reasonOf(error)))
    return false
  }
}

type WorkForm = {
  branchId?: number | null
  workOrderId?: number | null
  selectedJob?: TimeTrackingJob | null
  selectedWorkCodes?: WorkCode[]
  notes?: string
}

export const idsOf = (codes?: WorkCode[] | null) => codes?.map(({work_code_id}) => work_code_id)

const toWork = ({branchId, workOrderId, selectedJob, selectedWorkCodes, notes}: WorkForm) => ({
  branch_id: branchId,
  work_order_id: workOrderId,
  job_id: selectedJob?.job_id,
  work_code_ids: selectedWorkCodes?.length ? idsOf(selectedWorkCodes) : undefined,
  notes: cleanNotes(notes),
})

type Work = ReturnType<typeof toWork>

const ENDED_MEANWHILE = 'Your time is no longer running on this work order, so nothing was changed.'

/**
 * Rejects if the user no longer works on this work order. Otherwise a user who was clocked out meanwhile, or has lunch,
 * would be back on the clock.
 */
const assertWorkingOn =
  (workOrderId?: number | null): AppThunk<Promise<void>> =>
  async dispatch => {
    const clock = await soon(dispatch(loadClock()))
    if (!clock) return
    const {activeEntry} = clock
    if (activeEntry?.work_order_id !== workOrderId || activeEntry?.event_type === BREAK_STATE)
      refuse(ENDED_MEANWHILE)
  }

/** Makes a function for one form. It begins time once, or adds details to the time that runs on the work order. */
export function startOnce(isRunning = false) {
  const clock = clockOnce()
  return (work: Work, position: Position): AppThunk<Promise<void>> =>
    dispatch => {
      const event = makeEvent(EVENT_TYPE_ON_DUTY, {...work, ...position})
      return dispatch(
        clock(event, isRunning ? () => dispatch(assertWorkingOn(work.work_order_id)) : undefined),
      )
    }
}

export const clockIn =
  ({latitude, longitude, ...work}: WorkForm & Position, start = startOnce()): AppThunk<Promise<boolean>> =>
  dispatch =>
    save(dispatch, start(toWork(work), {latitude, longitude}), () => {
      dispatch(stored.setTimeTrackingStatus(ON_STATE))
      dispatch(
        stored.setActiveTimeTrackingEntry({
          branch_id: work.branchId,
          work_order_id: work.workOrderId,
          job: work.selectedJob,
          work_codes: work.selectedWorkCodes ?? null,
          notes: work.notes,
        }),
      )
    })

type RevisionForm = WorkForm & {
  eventType: TimeTrackingEventType
  startTime: Date
  endTime: Date
}

const toRevision = ({eventType, startTime, endTime, ...work}: RevisionForm): Revision => ({
  ...toWork(work),
  start_date: startTime.toISOString(),
  end_date: endTime.toISOString(),
  event_type_id: TIME_TRACKING_EVENT_TYPES[eventType],
  source_application_id: SOURCE_APPLICATION_ID,
})

export const addTimeRevision =
  (form: RevisionForm, add = addOnce()): AppThunk<Promise<boolean>> =>
  dispatch =>
    save(dispatch, add(toRevision(form)))

export const updateTimeRevision =
  ({entryId, ...form}: RevisionForm & {entryId: string}): AppThunk<Promise<boolean>> =>
  dispatch =>
    save(dispatch, replaceEntry(entryId, toRevision(form)), () => {
      // If the entry was still running, it has ended now.
      void dispatch(refetchClock())
    })
