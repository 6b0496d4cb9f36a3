import type {TimeCardEntry, UserStatus} from '@/api-types/time'
import type {AppThunk} from '@/store/thunks'
import {formatNotes} from '@/utils/formatNotes'

import {invalidateTime} from '../cache/timeQueries'
import {fetchAndValidate} from '../request/fetchAndValidate'
import {AMBREL_APPLICATION_ID} from '../request/Kernel'

/** The requests of time tracking, and functions that find out whether a request has succeeded. */

export const SOURCE_APPLICATION_ID = AMBREL_APPLICATION_ID

export const TIME_FAILED = 'There was a problem performing the requested action.'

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

export const request =
  <Answer>(path: string, method = 'GET', body?: object): AppThunk<Promise<Answer>> =>
  (_, getState) =>
    fetchAndValidate<Answer>(path, getState().auth, {method, body: JSON.stringify(body)})

/** Sends a request about the time of the signed-in user. */
export const ownRequest =
  <Answer>(path: string, method?: string, body?: object): AppThunk<Promise<Answer>> =>
  (dispatch, getState) =>
    dispatch(request<Answer>(`/time-tracking/users/${getState().auth.userId}${path}`, method, body))

export const makeEvent = <Fields extends object>(type: TimeTrackingEventType, fields: Fields) => ({
  ...fields,
  event_date: new Date().toISOString(),
  event_type_id: TIME_TRACKING_EVENT_TYPES[type],
  source_application_id: SOURCE_APPLICATION_ID,
})

/** How often the user's time was changed on this device. What was asked for before the last change is out of date. */
export let changesSent = 0

/** Changes the user's own time. What was loaded of it before is then out of date, even if no answer came. */
export const changeTime =
  (method: 'POST' | 'PATCH', path: '/events' | '/revisions', body: object): AppThunk<Promise<void>> =>
  async dispatch => {
    try {
      await dispatch(ownRequest(path, method, body))
    } finally {
      changesSent += 1
      void invalidateTime()
    }
  }

export const postEvent = (event: object) => changeTime('POST', '/events', event)

const dayOf = (time: number) => new Date(time).toISOString().slice(0, 10)

export const loadEntries =
  (query: string): AppThunk<Promise<TimeCardEntry[]>> =>
  async dispatch =>
    (await dispatch(ownRequest<TimeCardEntry[] | undefined>(`/entries?${query}`))) ?? []

const DAY_MS = 86_400_000

/** Loads the newest time entry of the last two days, except time off the clock. null if there is none. */
export const loadNewestEntry = (): AppThunk<Promise<TimeCardEntry | null>> => async dispatch => {
  const entries = await dispatch(loadEntries(`start_date=${dayOf(Date.now() - 2 * DAY_MS)}`))
  const [newest = null] = entries
    .filter(({event_type}) => event_type !== OFF_STATE)
    .sort((a, b) => Date.parse(b.start_date) - Date.parse(a.start_date))
  return newest
}

/** Asks the server whether the user is on the clock. */
export const loadStatus = (): AppThunk<Promise<Partial<UserStatus>>> => async dispatch =>
  (await dispatch(ownRequest<Partial<UserStatus> | undefined>('/status'))) ?? {}

/**
 * Loads the entries since the day before `start`: if the server's day begins later than the day in UTC, time of the
 * evening would be missing. The server sends time off the clock only if its type is asked for.
 */
export const loadEntriesFrom = (start: string) =>
  loadEntries(
    `start_date=${dayOf(Date.parse(start) - DAY_MS)}&event_type_ids=1&event_type_ids=2&event_type_ids=3`,
  )

/** Servers may round times to whole seconds. */
const ROUNDED_BY_MS = 1000

/** What time is spent on. */
export type Booking = {
  branch_id?: number | null
  asset_id?: number | null
  work_order_id?: number | null
  job_id?: number | null
  work_code_ids?: number[] | null
  notes?: string
}

/**
 * Completes the booking of new time: missing fields are empty. Only branch and asset stay missing, because the server
 * may know them by itself.
 */
export const asNew = ({
  work_order_id = null,
  job_id = null,
  work_code_ids = null,
  notes = '',
  ...places
}: Booking): Booking => ({...places, work_order_id, job_id, work_code_ids, notes})

/** Whether an entry is booked in this way. Fields that are missing in the booking are not compared. */
export function isBookedAs(entry: Partial<TimeCardEntry>, booking: Booking) {
  const held = {
    branch_id: entry.branch_id ?? entry.branch?.id,
    asset_id: entry.asset_id ?? entry.asset?.asset_id,
    work_order_id: entry.work_order_id ?? entry.work_order?.id,
    job_id: entry.job_id ?? entry.job?.job_id,
    work_code_ids: entry.work_codes?.map(({work_code_id}) => work_code_id),
    notes: formatNotes(entry.notes),
  }
  const read = (value: unknown) => String(value ?? '').trim()
  return Object.entries(held).every(([field, value]) => {
    const sent = booking[field as keyof Booking]
    return sent === undefined || read(sent) === read(value)
  })
}

export type ClockEvent = Booking & {event_type_id: number; event_date: string}

/** Whether the server has written this event down, although its answer got lost. */
export const hasHappened =
  ({event_type_id, event_date, ...booking}: ClockEvent): AppThunk<Promise<boolean>> =>
  async dispatch => {
    if (event_type_id === TIME_TRACKING_EVENT_TYPES[EVENT_TYPE_OFF_DUTY])
      return (await dispatch(loadStatus())).time_tracking_state === OFF_STATE
    const newest = await dispatch(loadNewestEntry())
    const startedAt = Date.parse(newest?.start_date ?? '')
    return (
      newest?.event_type_id === event_type_id &&
      isBookedAs(newest, asNew(booking)) &&
      // An entry that has ended is not the one that the user wants to begin now.
      !newest.end_date &&
      startedAt >= Date.parse(event_date) - ROUNDED_BY_MS
    )
  }
