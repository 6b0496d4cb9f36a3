import type {EntryNotes, TimeTrackingJob, WorkCode} from '@/api-types/time'
import {SIGN_IN_ENDED} from '@/identity/errors'
import type {AppDispatch, AppThunk} from '@/store/thunks'
import * as stored from '@/store/timeTracking'
import {dismissError, displayToast} from '@/store/toast'
import {formatNotes} from '@/utils/formatNotes'

import {ApiError, refusalOf, safeGuardString} from '../fetchAndValidate'
import {CHANGE_FAILED} from '../FetchWrapper'
import {sendOnce} from '../sendOnce'
import {
  changeTime,
  type Clock,
  type ClockEvent,
  EVENT_TYPE_ON_DUTY,
  findRevised,
  hasHappened,
  loadClock,
  makeEvent,
  ON_STATE,
  postEvent,
  SOURCE_APPLICATION_ID,
  TIME_TRACKING_EVENT_TYPES,
  type TimeTrackingEventType,
} from './timeRequests'

/** The signed-in user's clock, as far as it concerns work orders. These promises never reject. */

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
 * Resolves to whether it has succeeded. While it never has, the stored status is null: nobody knows whether the user's
 * time is running.
 */
export const fetchTimeTrackingStatus = (): AppThunk<Promise<boolean>> => async (dispatch, getState) => {
  dispatch(stored.fetchingTimeTrackingStatus())
  try {
    dispatch(showClock(await dispatch(loadClock())))
    return true
  } catch {
    dispatch(displayToast('There was a problem getting the users time tracking status.', 'error'))
    // Ends the wait of the punch card with what it showed before.
    dispatch(stored.setActiveTimeTrackingEntry(getState().workOrders.timeTrackingStatus.activeEntry))
    return false
  }
}

export const NOT_CONFIRMED =
  'The server has not confirmed this. Please check your connection and try again: no time is counted twice.'

/**
 * Why time was not written down. Nothing for a refusal without a word of the server: then it is due to a locked pay
 * period.
 */
export function reasonOf(error: unknown) {
  const words = refusalOf(error)
  if (words === SIGN_IN_ENDED) return words
  if (!(error instanceof ApiError)) return NOT_CONFIRMED
  return error.status < 500 && error.status !== 401 ? words : CHANGE_FAILED
}

/** A second press may come before the buttons are drawn anew. */
export const isSaving = (): AppThunk<boolean> => (_, getState) =>
  getState().workOrders.timeTrackingStatus.saving

/** Resolves to whether it is saved. If not, the form says why. */
async function save(
  dispatch: AppDispatch,
  saving: AppThunk<Promise<unknown>>,
  onSaved: () => void = () => {},
) {
  if (dispatch(isSaving())) return false
  dispatch(dismissError()) // of an earlier try
  dispatch(stored.savingTimeTrackingStatus())
  try {
    await dispatch(saving)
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

/** The same again, though later and elsewhere. */
const isSameEvent = (one: ClockEvent, other: ClockEvent) => {
  const contentOf = (event: ClockEvent) =>
    JSON.stringify({...event, event_date: undefined, latitude: undefined, longitude: undefined})
  return contentOf(one) === contentOf(other)
}

/** Makes a function for one form or card, which sends a clock event once, however often the user presses. */
export function clockOnce() {
  const send = sendOnce<ClockEvent, ClockEvent>()
  return (event: ClockEvent): AppThunk<Promise<void>> =>
    async dispatch => {
      const steps = {
        send: () => dispatch(postEvent(event)).then(() => event),
        find: async (earlier: ClockEvent) => ((await dispatch(hasHappened(earlier))) ? earlier : undefined),
      }
      const {result} = await send(event, steps)
      // An earlier try had reached the server after all, but the user wants something else now.
      if (!isSameEvent(result, event)) await send(event, steps)
    }
}

/** Makes a function for one form, which begins time once. */
export function startOnce() {
  const clock = clockOnce()
  return (work: Work, position: Position) => clock(makeEvent(EVENT_TYPE_ON_DUTY, {...work, ...position}))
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

export type Revision = {
  start_date: string
  end_date: string
  event_type_id: number
  source_application_id: number
  branch_id?: number | null
  asset_id?: number | null
  work_order_id?: number | null
  job_id?: number | null
  work_code_ids?: number[] | null
  notes?: string
}

/** What was taken out of an entry goes as null: left out, it would stay. */
const replaceEntry = (entry_id: string, revision: Revision) =>
  changeTime('PATCH', '/revisions', {
    ...revision,
    job_id: revision.job_id ?? null,
    work_code_ids: revision.work_code_ids ?? null,
    notes: revision.notes ?? '',
    entry_id,
  })

/** Makes a function for one form, which writes down one stretch of time, however often the user presses "Save". */
export function addOnce() {
  const add = sendOnce<Revision, string>()
  let entryId: string | undefined
  /** One of the same hours, of which the server will say that it is in the way. */
  let earlierEntry: string | undefined
  return (revision: Revision): AppThunk<Promise<void>> =>
    async dispatch => {
      if (!entryId) {
        const find = async (time: Revision) => (await dispatch(findRevised(time)))?.entry_id
        const {result, isOutdated} = await add(revision, {
          async check() {
            earlierEntry = await find(revision).catch(() => undefined)
          },
          send: () => dispatch(changeTime('POST', '/revisions', revision)).then(() => 'sent'),
          async find(earlier) {
            const found = await find(earlier)
            return found === earlierEntry ? undefined : found
          },
        })
        if (!isOutdated) return
        entryId = result
      }
      // An earlier try had reached the server after all, but the form has been changed since.
      await dispatch(replaceEntry(entryId, revision))
    }
}

export const addTimeRevision =
  (form: RevisionForm, add = addOnce()): AppThunk<Promise<boolean>> =>
  dispatch =>
    save(dispatch, add(toRevision(form)))

export const updateTimeRevision =
  ({entryId, ...form}: RevisionForm & {entryId: string}): AppThunk<Promise<boolean>> =>
  dispatch =>
    save(dispatch, replaceEntry(entryId, toRevision(form)), () => {
      // Time that was still running has an end now.
      void dispatch(fetchTimeTrackingStatus())
    })
