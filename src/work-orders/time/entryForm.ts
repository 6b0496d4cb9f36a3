import {TIME_TRACKING_EVENT_TYPES} from '@/api/thunks/timeRequests'
import type {EntryNotes, TimeTrackingJob, WorkCode} from '@/api-types/time'
import {getDateTimeWithoutSeconds} from '@/time-cards/dates'
import {SEGMENTS} from '@/time-cards/entry-form/segments'
import type {TimeSpan} from '@/time-cards/entry-form/timeSpan'
import {conformJob} from '@/time-cards/workLabels'
import {formatNotes} from '@/utils/formatNotes'

export const FORM_MODE_START_TIME = 'FROM_MODE_START_TIME'
export const FORM_MODE_ADD_TIME = 'FROM_MODE_ADD_TIME'
export const FORM_MODE_UPDATE_TIME = 'FROM_MODE_UPDATE_TIME'

export type FormMode = typeof FORM_MODE_START_TIME | typeof FORM_MODE_ADD_TIME | typeof FORM_MODE_UPDATE_TIME

/** Of an entry, what the form begins with. */
export type EntryInForm = {
  entry_id?: string
  event_type_id?: number
  start_date?: string
  end_date?: string | null
  job_id?: number | null
  job?: TimeTrackingJob | null
  work_codes?: WorkCode[] | null
  notes?: EntryNotes
}

export type TimeForm = TimeSpan & {
  segment: number
  /** What was recorded passes as it is, until the user chooses other times. */
  isTimeChosen: boolean
  job: TimeTrackingJob | null
  workCodes: WorkCode[]
  notes: string
}

const TWO_HOURS_MS = 7_200_000

export function openForm(entry: EntryInForm | undefined, now: Date): TimeForm {
  const {entry_id, event_type_id, start_date, end_date, job_id, job, work_codes, notes} = entry ?? {}
  const endTime = end_date ? new Date(end_date) : getDateTimeWithoutSeconds(now)
  const segment = SEGMENTS.findIndex(({eventType}) => TIME_TRACKING_EVENT_TYPES[eventType] === event_type_id)
  return {
    segment: Math.max(0, segment),
    startTime: start_date ? new Date(start_date) : new Date(endTime.getTime() - TWO_HOURS_MS),
    endTime,
    recordedEnd: entry_id ? endTime : undefined,
    isTimeChosen: false,
    // Some entries tell only the job's number, which must not get lost.
    job: conformJob(job) ?? (job_id ? {job_id, name: ''} : null),
    workCodes: work_codes ?? [],
    notes: formatNotes(notes) ?? '',
  }
}
