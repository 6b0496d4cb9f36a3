import type {EntryId, EntryNotes, TimeTrackingJob, WorkCode} from '@/api-types/time'
import type {AppThunk} from '@/store/thunks'
import * as stored from '@/store/timeTracking'
import {displayToast} from '@/store/toast'
import {formatNotes} from '@/utils/formatNotes'

import {refuse} from '../request/ApiError'
import {safeGuardString} from '../request/fetchAndValidate'
import {getClock, loadClock, refetchClock, saveTime, showClock} from './clock'
import {addOnce, clockOnce, replaceEntry, type Revision} from './timeOnce'
import {
  BREAK_STATE,
  EVENT_TYPE_ON_DUTY,
  makeEvent,
  ON_STATE,
  SOURCE_APPLICATION_ID,
  TIME_TRACKING_EVENT_TYPES,
  type TimeTrackingEventType,
} from './timeRequests'

/** The user's time on work orders. */

export type Position = {latitude?: number | null; longitude?: number | null}

export function cleanNotes(notes?: EntryNotes) {
  const text = formatNotes(notes)
  return text && safeGuardString(text)
}

/** Loads the user's clock, and tells them if that fails. Resolves to whether it has succeeded. */
export const fetchTimeTrackingStatus = (): AppThunk<Promise<boolean>> => async dispatch => {
  dispatch(stored.fetchingTimeTrackingStatus())
  try {
    await dispatch(loadClock())
    return true
  } catch {
    dispatch(displayToast('There was a problem getting the users time tracking status.', 'error'))
    // `fetching` ends when an entry is set. The punch card goes on showing the earlier one.
    dispatch(stored.setActiveTimeTrackingEntry(dispatch(getClock()).activeEntry))
    return false
  }
}

type WorkForm = {
  branchId?: number | null
  /** The asset that the user's time has already. If it were left out, a correction might remove it. */
  assetId?: number | null
  workOrderId?: number | null
  selectedJob?: TimeTrackingJob | null
  selectedWorkCodes?: WorkCode[]
  notes?: string
}

export const idsOf = (codes?: WorkCode[] | null) => codes?.map(({work_code_id}) => work_code_id)

const toWork = ({branchId, assetId, workOrderId, selectedJob, selectedWorkCodes, notes}: WorkForm) => ({
  branch_id: branchId,
  asset_id: assetId,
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
    const {activeEntry} = await dispatch(refetchClock())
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

/** Resolves to undefined if the time is saved, otherwise to the reason. */
type Saving = Promise<string | undefined>

export const clockIn =
  ({latitude, longitude, ...work}: WorkForm & Position, start = startOnce()): AppThunk<Saving> =>
  dispatch =>
    dispatch(
      saveTime(async () => {
        await dispatch(start(toWork(work), {latitude, longitude}))
        const {branchId, assetId, workOrderId, selectedJob, selectedWorkCodes, notes} = work
        dispatch(
          showClock(ON_STATE, {
            branch_id: branchId,
            asset_id: assetId,
            work_order_id: workOrderId,
            job: selectedJob,
            work_codes: selectedWorkCodes ?? null,
            notes,
          }),
        )
      }),
    )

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
  (form: RevisionForm, add = addOnce()): AppThunk<Saving> =>
  dispatch =>
    dispatch(saveTime(() => dispatch(add(toRevision(form)))))

export const updateTimeRevision =
  ({entryId, ...form}: RevisionForm & {entryId: EntryId}): AppThunk<Saving> =>
  async dispatch => {
    const reason = await dispatch(saveTime(() => dispatch(replaceEntry(entryId, toRevision(form)))))
    // If the entry was still running, it has ended now.
    if (!reason) void dispatch(refetchClock())
    return reason
  }
