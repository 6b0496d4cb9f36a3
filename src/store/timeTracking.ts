import type {TimeCardEntry, TimeTrackingJob, UserStatus, WorkCode} from '@/api-types/time'

import {slice, none} from './slice'

/** The user's clock, and the jobs and work codes for their time: three members of the `workOrders` slice. */

export const LOCKED_PERIOD =
  'This entry is in a Locked pay period and editing abilities have been removed. ' +
  'Please contact an administrator for assistance.'

type ClockState = {
  /**
   * What the user is clocked into: an entry of the server, or right after clocking in, what the form held. null if there
   * is none, and also after the user has left a work order but not the clock, until the rest of their work is loaded.
   * undefined if the user is on the clock, but nothing is loaded yet.
   */
  activeEntry: Partial<TimeCardEntry> | null | undefined
  fetching: boolean
  saving: boolean
  savingError: string | null
  /** Whether the user is on the clock, and since when. null until it is loaded for the first time. */
  status: Partial<UserStatus> | null
}

const initialClock: ClockState = {
  activeEntry: null,
  fetching: false,
  saving: false,
  savingError: null,
  status: null,
}

/** The jobs and work codes that a time entry can name. */
const initialJobs = {fetching: false, jobs: [] as TimeTrackingJob[]}
const initialCodes = {fetching: false, workCodes: [] as WorkCode[]}

export const initialTimeTracking = {
  jobs: initialJobs,
  timeTrackingStatus: initialClock,
  workCodes: initialCodes,
}

const clock = slice(initialClock)
const jobList = slice(initialJobs)
const codeList = slice(initialCodes)
export const timeTrackingStatus = clock.reducer
export const jobs = jobList.reducer
export const workCodes = codeList.reducer

export const FETCHING_TIME_TRACKING_STATUS = 'WORK ORDERS / FETCHING TIME TRACKING STATUS'
export const fetchingTimeTrackingStatus = clock.on(FETCHING_TIME_TRACKING_STATUS, none, () => ({
  fetching: true,
}))

export const SET_TIME_TRACKING_STATUS = 'WORK ORDERS / SET TIME TRACKING STATUS'
/** `fetching` stays true, because the active entry is still missing. */
export const setTimeTrackingStatus = clock.on(SET_TIME_TRACKING_STATUS, (status: ClockState['status']) => ({
  status,
}))

export const SET_ACTIVE_TIME_TRACKING_ENTRY = 'WORK ORDERS / SET ACTIVE TIME TRACKING WORK ENTRY'
export const setActiveTimeTrackingEntry = clock.on(
  SET_ACTIVE_TIME_TRACKING_ENTRY,
  (activeEntry: ClockState['activeEntry']) => ({activeEntry}),
  (_, {activeEntry}) => ({activeEntry, fetching: false}),
)

export const SAVING_TIME_TRACKING_STATUS = 'WORK ORDERS / SAVING TIME TRACKING STATUS'
export const savingTimeTrackingStatus = clock.on(SAVING_TIME_TRACKING_STATUS, none, () => ({
  saving: true,
  savingError: null,
}))

export const SAVED_TIME_TRACKING_STATUS = 'WORK ORDERS / SAVED TIME TRACKING STATUS'
export const savedTimeTrackingStatus = clock.on(SAVED_TIME_TRACKING_STATUS, none, () => ({
  saving: false,
  savingError: null,
}))

export const SAVING_TIME_TRACKING_STATUS_ERROR = 'WORK ORDERS / SAVING TIME TRACKING STATUS ERROR'
/** Ends saving with an error. Without a text, the reason is that the server allows no changes in locked pay periods. */
export const savingTimeTrackingStatusError = clock.on(
  SAVING_TIME_TRACKING_STATUS_ERROR,
  (savingError: string = LOCKED_PERIOD) => ({savingError}),
  (_, {savingError}) => ({saving: false, savingError}),
)

export const CLEAR_SAVING_TIME_TRACKING_STATUS_ERROR = 'WORK ORDERS / CLEAR SAVING TIME TRACKING STATUS ERROR'
export const clearSavingTimeTrackingStatusError = clock.on(
  CLEAR_SAVING_TIME_TRACKING_STATUS_ERROR,
  none,
  () => ({saving: false, savingError: null}),
)

export const CLEAR_JOBS = 'WORK ORDERS / CLEAR JOBS'
export const clearJobs = jobList.on(CLEAR_JOBS, none, () => initialJobs)

export const FETCHING_JOBS = 'WORK ORDERS / FETCHING JOBS'
export const fetchingJobs = jobList.on(FETCHING_JOBS, none, () => ({fetching: true}))

export const SET_JOBS = 'WORK ORDERS / SET JOBS'
export const setJobs = jobList.on(
  SET_JOBS,
  (list: TimeTrackingJob[]) => ({jobs: list}),
  (_, {jobs: list}) => ({fetching: false, jobs: list}),
)

export const FETCHING_JOBS_ERROR = 'WORK ORDERS / FETCHING JOBS ERROR'
export const fetchingJobsError = jobList.on(FETCHING_JOBS_ERROR, none, () => ({fetching: false}))

export const CLEAR_WORK_CODES = 'WORK ORDERS / CLEAR WORK CODES'
export const clearWorkCodes = codeList.on(CLEAR_WORK_CODES, none, () => initialCodes)

export const FETCHING_WORK_CODES = 'WORK ORDERS / FETCHING WORK CODES'
export const fetchingWorkCodes = codeList.on(FETCHING_WORK_CODES, none, () => ({fetching: true}))

export const SET_WORK_CODES = 'WORK ORDERS / SET WORK CODES'
export const setWorkCodes = codeList.on(
  SET_WORK_CODES,
  (list: WorkCode[]) => ({workCodes: list}),
  (_, {workCodes: list}) => ({fetching: false, workCodes: list}),
)

export const FETCHING_WORK_CODES_ERROR = 'WORK ORDERS / FETCHING WORK CODES ERROR'
export const fetchingWorkCodesError = codeList.on(FETCHING_WORK_CODES_ERROR, none, () => ({fetching: false}))
