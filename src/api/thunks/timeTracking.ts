import {stringify} from 'qs'
import type {Action} from 'redux'

import type {EntryNotes, TimeTrackingJob, TimeTrackingPreferences, WorkCode} from '@/api-types/time'
import {SIGN_IN_ENDED} from '@/identity/errors'
import type {AppDispatch, AppThunk} from '@/store/thunks'
import {setTimeTrackingPreferences} from '@/store/timecards'
import * as stored from '@/store/timeTracking'
import {dismissError, displayToast} from '@/store/toast'
import {formatNotes} from '@/utils/formatNotes'

import {ApiError, refusalOf, safeGuardString} from '../fetchAndValidate'
import {CHANGE_FAILED} from '../FetchWrapper'
import {filterAndSortJobs} from '../jobSorting'
import {newPayload} from '../Kernel'
import {sendOnce, sendOrFind} from '../sendOnce'
import {
  type ActiveEntry,
  BREAK_STATE,
  changeTime,
  type Clock,
  type ClockEvent,
  EVENT_TYPE_OFF_DUTY,
  EVENT_TYPE_ON_BREAK,
  EVENT_TYPE_ON_DUTY,
  findRevised,
  hasHappened,
  loadClock,
  makeEvent,
  OFF_STATE,
  ON_STATE,
  ownRequest,
  postEvent,
  request,
  SOURCE_APPLICATION_ID,
  TIME_TRACKING_EVENT_TYPES,
  type TimeTrackingEventType,
} from './timeRequests'

/** The signed-in user's clock, as far as it concerns work orders. These promises never reject. */

type Position = {latitude?: number | null; longitude?: number | null}

function cleaned(notes?: EntryNotes) {
  const text = formatNotes(notes)
  return text && safeGuardString(text)
}

const showClock =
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
const isSaving = (): AppThunk<boolean> => (_, getState) => getState().workOrders.timeTrackingStatus.saving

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

/** Takes the reason of a failed save off the form. A save that still runs goes on. */
export const forgetSavingError = (): AppThunk => (dispatch, getState) => {
  const {saving, savingError} = getState().workOrders.timeTrackingStatus
  if (savingError && !saving) dispatch(stored.clearSavingTimeTrackingStatusError())
}

type WorkForm = {
  branchId?: number | null
  workOrderId?: number
  selectedJob?: TimeTrackingJob | null
  selectedWorkCodes?: WorkCode[]
  notes?: string
}

const idsOf = (codes?: WorkCode[] | null) => codes?.map(({work_code_id}) => work_code_id)

const toWork = ({branchId, workOrderId, selectedJob, selectedWorkCodes, notes}: WorkForm) => ({
  branch_id: branchId,
  work_order_id: workOrderId,
  job_id: selectedJob?.job_id,
  work_code_ids: selectedWorkCodes?.length ? idsOf(selectedWorkCodes) : undefined,
  notes: cleaned(notes),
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

/** The punch card can be used again after a failure, so this one is told in a toast. */
async function stop(dispatch: AppDispatch, stopping: AppThunk<Promise<Clock>>) {
  if (dispatch(isSaving())) return false
  dispatch(dismissError()) // of an earlier try
  dispatch(stored.savingTimeTrackingStatus())
  try {
    dispatch(showClock(await dispatch(stopping)))
    dispatch(stored.savedTimeTrackingStatus())
    return true
  } catch {
    dispatch(displayToast('There was a problem stopping time on this work order.', 'error'))
    dispatch(stored.clearSavingTimeTrackingStatusError())
    return false
  }
}

/** Off the clock. */
const clockOut = ({latitude, longitude}: Position) =>
  postEvent(makeEvent(EVENT_TYPE_OFF_DUTY, {latitude, longitude}))

/** What the user goes on with after leaving a work order. Right after clocking in, the entry holds the job itself. */
const workOf = (entry: ActiveEntry) => ({
  job_id: entry?.job_id ?? entry?.job?.job_id,
  work_code_ids: idsOf(entry?.work_codes),
  notes: cleaned(entry?.notes),
})

/** Whoever has lunch goes on having it. */
const typeOf = (entry: ActiveEntry) =>
  entry?.event_type === BREAK_STATE ? EVENT_TYPE_ON_BREAK : EVENT_TYPE_ON_DUTY

type Stop = Position & {branchId?: number}

/** Still on the clock, but no longer on the work order. */
const clockOutOfWorkOrder = ({latitude, longitude, branchId}: Stop, entry: ActiveEntry) =>
  postEvent(makeEvent(typeOf(entry), {latitude, longitude, ...workOf(entry), branch_id: branchId}))

/** Someone for whom the server keeps no preferences stops time like most users. */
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

/** In a company that tracks time by work order, nobody is on the clock without one. */
const isOnClockByWorkOrder = (): AppThunk<Promise<boolean>> => async dispatch =>
  (await dispatch(getPreferences())).consuming_product_type === 'WORK_ORDERS'

/** The clock now. Where the server answers but can't tell, what is known must do. */
const loadClockOrHeld = (): AppThunk<Promise<Clock>> => async (dispatch, getState) => {
  try {
    return await dispatch(loadClock())
  } catch (error) {
    if (!(error instanceof ApiError)) throw error
    const {status, activeEntry} = getState().workOrders.timeTrackingStatus
    return {status, activeEntry}
  }
}

/** Ends the user's time on the work order that the punch card shows it on. */
export const stopTime =
  (from: Stop): AppThunk<Promise<boolean>> =>
  (dispatch, getState) => {
    const {activeEntry: shown} = getState().workOrders.timeTrackingStatus
    const isStillOnIt = ({activeEntry}: Clock) =>
      Boolean(activeEntry) && activeEntry?.work_order_id === shown?.work_order_id

    return stop(dispatch, async () => {
      // They may have stopped elsewhere, or at the last try, whose answer got lost.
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

/** The event happens now, however long it takes to send. */
export function createEvent(
  type: TimeTrackingEventType,
  fields: object = {},
  {failureText = CHANGE_FAILED, hasHappened = async () => false}: Watch = {},
): AppThunk<Promise<void>> {
  const {notes} = fields as {notes?: EntryNotes}
  const event = postEvent(makeEvent(type, {...newPayload(fields, EVENT_FIELDS), notes: cleaned(notes)}))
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

/** After completing a work order: takes the user off it, if that is what they are clocked into. */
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
      () => void dispatch(displayToast(failureText ?? CHANGE_FAILED, 'error')),
    )
  }

type ListActions<Item> = {
  clear: () => Action<string>
  start: () => Action<string>
  set: (items: Item[]) => Action<string>
  fail: () => Action<string>
  failureText: string
}

/** Loads the list of a picker anew. Resolves to whether it is here. Of several loads the last one counts. */
function loadsList<Item>({clear, start, set, fail, failureText}: ListActions<Item>) {
  let latest: object
  return (loading: AppThunk<Promise<Item[]>>): AppThunk<Promise<boolean>> =>
    async dispatch => {
      const load = (latest = {})
      dispatch(clear())
      dispatch(start())
      try {
        const items = await dispatch(loading)
        if (load === latest) dispatch(set(items))
        return true
      } catch {
        if (load !== latest) return true
        dispatch(displayToast(failureText, 'error'))
        dispatch(fail())
        return false
      }
    }
}

const loadJobs = loadsList({
  clear: stored.clearJobs,
  start: stored.fetchingJobs,
  set: stored.setJobs,
  fail: stored.fetchingJobsError,
  failureText: 'There was a problem fetching jobs.',
})

export const fetchJobs = (workCodeIds?: number[]) =>
  loadJobs(async dispatch => {
    const jobs = await dispatch(request<TimeTrackingJob[] | undefined>('/jobs?work_codes=True'))
    return filterAndSortJobs(jobs ?? [], workCodeIds)
  })

const loadWorkCodes = loadsList({
  clear: stored.clearWorkCodes,
  start: stored.fetchingWorkCodes,
  set: stored.setWorkCodes,
  fail: stored.fetchingWorkCodesError,
  failureText: 'There was an error fetching work codes',
})

export const fetchWorkCodes = (filter: {branch_id?: number | null; job_id?: number | null} = {}) =>
  loadWorkCodes(async (dispatch, getState) => {
    const companyId = getState().auth.user.company?.company_id
    const query = stringify(filter, {addQueryPrefix: true, arrayFormat: 'repeat', encode: false})
    const path = `/time-tracking/organizations/${companyId}/work-codes${query}`
    return (await dispatch(request<WorkCode[] | undefined>(path))) ?? []
  })
