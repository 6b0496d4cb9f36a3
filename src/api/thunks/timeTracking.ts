import {stringify} from 'qs'

import type {
  TimeCardEntry,
  TimeTrackingJob,
  TimeTrackingPreferences,
  TimeTrackingState,
  UserStatus,
  WorkCode,
} from '@/api-types/time'
import type {AppDispatch, AppThunk} from '@/store/thunks'
import {setTimeTrackingPreferences} from '@/store/timecards'
import * as stored from '@/store/timeTracking'
import {displayToast} from '@/store/toast'

import {assertConfirmed} from '../answers'
import {ApiError, fetchAndValidate, refusalOf, safeGuardString} from '../fetchAndValidate'
import {CHANGE_FAILED} from '../FetchWrapper'
import {filterAndSortJobs} from '../jobSorting'
import {AMBREL_APPLICATION_ID, newPayload} from '../Kernel'
import {sendOrFind} from '../sendOnce'

/** The signed-in user's clock, as far as it concerns work orders. These promises never reject. */

export const SOURCE_APPLICATION_ID = AMBREL_APPLICATION_ID

export const ON_STATE = 'ON'
export const OFF_STATE = 'OFF'
export const BREAK_STATE = 'BREAK'

export const EVENT_TYPE_ON_DUTY = 'ON_DUTY'
export const EVENT_TYPE_OFF_DUTY = 'OFF_DUTY'
export const EVENT_TYPE_ON_BREAK = 'ON_BREAK'
export const EVENT_TYPE_OFF_BREAK = 'OFF_BREAK'

export const TIME_TRACKING_EVENT_TYPES = {
  [EVENT_TYPE_ON_DUTY]: 1,
  [EVENT_TYPE_OFF_DUTY]: 2,
  [EVENT_TYPE_ON_BREAK]: 3,
  [EVENT_TYPE_OFF_BREAK]: 4,
}

export type TimeTrackingEventType = keyof typeof TIME_TRACKING_EVENT_TYPES

type Position = {latitude?: number; longitude?: number}
type ActiveEntry = Partial<TimeCardEntry> | null

const request =
  <Answer>(path: string, method = 'GET', body?: object): AppThunk<Promise<Answer>> =>
  async (_, getState) => {
    const init = {method, ...(body && {body: JSON.stringify(body)})}
    const answer = await fetchAndValidate<Answer>(path, getState().auth, init)
    // Nobody may go home who has not been clocked out: the server tells what it has written down.
    if (body) assertConfirmed(answer)
    return answer
  }

/** Of the signed-in user. */
const ownRequest =
  <Answer>(path: string, method?: string, body?: object): AppThunk<Promise<Answer>> =>
  (dispatch, getState) =>
    dispatch(request<Answer>(`/time-tracking/users/${getState().auth.userId}${path}`, method, body))

const postEvent = (type: TimeTrackingEventType, fields: object, event_date = new Date().toISOString()) =>
  ownRequest('/events', 'POST', {
    ...fields,
    event_date,
    event_type_id: TIME_TRACKING_EVENT_TYPES[type],
    source_application_id: SOURCE_APPLICATION_ID,
  })

const cleaned = (notes?: string | null) => (notes ? safeGuardString(notes) : undefined)

/** Ends the wait of the punch card with what it showed before. */
const failStatus: AppThunk = (dispatch, getState) => {
  dispatch(displayToast('There was a problem getting the users time tracking status.', 'error'))
  dispatch(stored.setActiveTimeTrackingEntry(getState().workOrders.timeTrackingStatus.activeEntry))
}

const TWO_DAYS_MS = 172_800_000

/** Of the last two days. */
const loadNewestEntry = (): AppThunk<Promise<ActiveEntry>> => async dispatch => {
  const since = new Date(Date.now() - TWO_DAYS_MS).toISOString().slice(0, 10)
  const entries =
    (await dispatch(ownRequest<TimeCardEntry[] | undefined>(`/entries?start_date=${since}`))) ?? []
  const [newest = null] = [...entries].sort((a, b) => Date.parse(b.start_date) - Date.parse(a.start_date))
  return newest
}

const isOnClock = (state?: TimeTrackingState) => state === ON_STATE || state === BREAK_STATE

/** The newest entry of the last two days, while the user is on the clock. Resolves with it. */
export const fetchActiveTimeTrackingEntry =
  (state?: TimeTrackingState): AppThunk<Promise<ActiveEntry | undefined>> =>
  async dispatch => {
    if (!isOnClock(state)) {
      dispatch(stored.setActiveTimeTrackingEntry(null))
      return undefined
    }
    try {
      const newest = await dispatch(loadNewestEntry())
      dispatch(stored.setActiveTimeTrackingEntry(newest))
      return newest
    } catch {
      dispatch(failStatus)
      return undefined
    }
  }

/** Resolves to whether it has succeeded. */
export const fetchTimeTrackingStatus = (): AppThunk<Promise<boolean>> => async dispatch => {
  dispatch(stored.fetchingTimeTrackingStatus())
  try {
    const status = (await dispatch(ownRequest<Partial<UserStatus> | undefined>('/status'))) ?? {}
    dispatch(stored.setTimeTrackingStatus(status))
    const state = status.time_tracking_state
    const entry = await dispatch(fetchActiveTimeTrackingEntry(state))
    return entry !== undefined || !isOnClock(state)
  } catch {
    dispatch(failStatus)
    return false
  }
}

/** The form explains a refusal, which is a locked pay period unless the server says otherwise, and any other failure. */
async function save(
  dispatch: AppDispatch,
  saving: AppThunk<Promise<unknown>>,
  onSaved: () => void = () => {},
) {
  dispatch(stored.savingTimeTrackingStatus())
  try {
    await dispatch(saving)
    onSaved()
    dispatch(stored.savedTimeTrackingStatus())
  } catch (error) {
    const {status = 0} = error instanceof ApiError ? error : {}
    const isRefused = status >= 400 && status < 500 && status !== 401
    dispatch(stored.savingTimeTrackingStatusError(isRefused ? refusalOf(error) : CHANGE_FAILED))
  }
}

type WorkForm = {
  branchId?: number
  workOrderId?: number
  selectedJob?: TimeTrackingJob | null
  selectedWorkCode?: WorkCode | null
  notes?: string
}

const toWork = ({branchId, workOrderId, selectedJob, selectedWorkCode, notes}: WorkForm) => ({
  branch_id: branchId,
  work_order_id: workOrderId,
  job_id: selectedJob?.job_id,
  work_code_ids: selectedWorkCode ? [selectedWorkCode.work_code_id] : undefined,
  notes: cleaned(notes),
})

export const clockIn =
  ({latitude, longitude, ...work}: WorkForm & Position): AppThunk<Promise<void>> =>
  dispatch =>
    save(dispatch, postEvent(EVENT_TYPE_ON_DUTY, {...toWork(work), latitude, longitude}), () => {
      dispatch(stored.setTimeTrackingStatus(ON_STATE))
      dispatch(
        stored.setActiveTimeTrackingEntry({
          branch_id: work.branchId,
          work_order_id: work.workOrderId,
          job: work.selectedJob,
          work_codes: work.selectedWorkCode ? [work.selectedWorkCode] : null,
          notes: work.notes,
        }),
      )
    })

type RevisionForm = WorkForm & {
  eventType: TimeTrackingEventType
  startTime: Date | string
  endTime: Date | string
}

const toRevision = ({eventType, startTime, endTime, ...work}: RevisionForm) => ({
  ...toWork(work),
  start_date: startTime,
  end_date: endTime,
  event_type_id: TIME_TRACKING_EVENT_TYPES[eventType],
  source_application_id: SOURCE_APPLICATION_ID,
})

export const addTimeRevision =
  (form: RevisionForm): AppThunk<Promise<void>> =>
  dispatch =>
    save(dispatch, ownRequest('/revisions', 'POST', toRevision(form)))

export const updateTimeRevision =
  ({entryId, ...form}: RevisionForm & {entryId: string}): AppThunk<Promise<void>> =>
  dispatch =>
    save(dispatch, ownRequest('/revisions', 'PATCH', {...toRevision(form), entry_id: entryId}))

/** The punch card can be used again after a failure, so this one is told in a toast. */
async function stop(dispatch: AppDispatch, stopping: AppThunk<Promise<unknown>>) {
  dispatch(stored.savingTimeTrackingStatus())
  try {
    await dispatch(stopping)
    dispatch(stored.setActiveTimeTrackingEntry(null))
    dispatch(stored.savedTimeTrackingStatus())
  } catch {
    dispatch(displayToast('There was a problem stopping time on this work order.', 'error'))
    dispatch(stored.clearSavingTimeTrackingStatusError())
  }
}

type Stop = Position & {branchId?: number}

const leaveClock =
  ({latitude, longitude}: Position): AppThunk<Promise<void>> =>
  async dispatch => {
    await dispatch(postEvent(EVENT_TYPE_OFF_DUTY, {latitude, longitude}))
    dispatch(stored.setTimeTrackingStatus(OFF_STATE))
  }

/** What the user goes on with after leaving a work order. Right after clocking in, the entry holds the job itself. */
const workOf = (entry: ActiveEntry) => ({
  job_id: entry?.job_id ?? entry?.job?.job_id,
  work_code_ids: entry?.work_codes?.map(({work_code_id}) => work_code_id),
  notes: cleaned(entry?.notes),
})

const leaveWorkOrder =
  ({latitude, longitude, branchId}: Stop): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    await dispatch(fetchActiveTimeTrackingEntry(ON_STATE))
    const work = workOf(getState().workOrders.timeTrackingStatus.activeEntry)
    await dispatch(postEvent(EVENT_TYPE_ON_DUTY, {latitude, longitude, ...work, branch_id: branchId}))
  }

const getPreferences =
  (): AppThunk<Promise<TimeTrackingPreferences | null>> => async (dispatch, getState) => {
    const held = getState().timecards.preferences.preferences
    if (held) return held
    const answer = await dispatch(ownRequest<{preferences?: TimeTrackingPreferences}>('/preferences'))
    const preferences = answer?.preferences ?? null
    dispatch(setTimeTrackingPreferences(preferences))
    return preferences
  }

/** Off the clock. */
export const clockOut =
  (position: Position): AppThunk<Promise<void>> =>
  dispatch =>
    stop(dispatch, leaveClock(position))

/** Still on the clock, but no longer on the work order. */
export const clockOutOfWorkOrder =
  (from: Stop): AppThunk<Promise<void>> =>
  dispatch =>
    stop(dispatch, leaveWorkOrder(from))

/** In a company that tracks time by work order, nobody is on the clock without one. */
export const stopTime =
  (from: Stop): AppThunk<Promise<void>> =>
  dispatch =>
    stop(dispatch, async () => {
      const preferences = await dispatch(getPreferences())
      const tracksWorkOrders = preferences?.consuming_product_type === 'WORK_ORDERS'
      await dispatch(tracksWorkOrders ? leaveClock(from) : leaveWorkOrder(from))
    })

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
  const {notes} = fields as {notes?: string}
  const event = postEvent(type, {...newPayload(fields, EVENT_FIELDS), notes: cleaned(notes)})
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
  (fields: Position, workOrderId?: number, failureText?: string): AppThunk<Promise<void> | null> =>
  (dispatch, getState) => {
    const {activeEntry} = getState().workOrders.timeTrackingStatus
    if (!activeEntry || (workOrderId && activeEntry.work_order_id !== workOrderId)) return null
    const {job_id, work_code_ids = []} = workOf(activeEntry)
    const event = {...activeEntry, ...fields, job_id, work_code_ids, work_order_id: null}
    const hasHappened: AppThunk<Promise<boolean>> = async dispatch =>
      (await dispatch(loadNewestEntry()))?.work_order_id !== activeEntry.work_order_id
    return dispatch(createEvent(EVENT_TYPE_ON_DUTY, event, {failureText, hasHappened}))
  }

export const fetchJobs =
  (workCodeId?: number): AppThunk<Promise<void>> =>
  async dispatch => {
    dispatch(stored.clearJobs())
    dispatch(stored.fetchingJobs())
    try {
      const jobs = (await dispatch(request<TimeTrackingJob[] | undefined>('/jobs?work_codes=True'))) ?? []
      dispatch(stored.setJobs(filterAndSortJobs(jobs, workCodeId ? [workCodeId] : undefined)))
    } catch {
      dispatch(displayToast('There was a problem fetching jobs.', 'error'))
      dispatch(stored.fetchingJobsError())
    }
  }

export const fetchWorkCodes =
  (filter: {branch_id?: number | null; job_id?: number | null} = {}): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    dispatch(stored.clearWorkCodes())
    dispatch(stored.fetchingWorkCodes())
    try {
      const companyId = getState().auth.user.company?.company_id
      const query = stringify(filter, {addQueryPrefix: true, arrayFormat: 'repeat', encode: false})
      const path = `/time-tracking/organizations/${companyId}/work-codes${query}`
      dispatch(stored.setWorkCodes((await dispatch(request<WorkCode[] | undefined>(path))) ?? []))
    } catch {
      dispatch(stored.fetchingWorkCodesError())
      dispatch(displayToast('There was an error fetching work codes', 'error'))
    }
  }
