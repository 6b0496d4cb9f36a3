import type {AssetRecord} from './assets'
import type {BranchRecord, GeofenceRecord, UserRecord} from './people'

/** Time tracking: the clock, time entries, jobs and work codes. */

export type TimeTrackingState = 'ON' | 'OFF' | 'BREAK' | 'NONE'

/** "NONE" for a user who never clocked in. */
export type UserStatus = {time_tracking_state: TimeTrackingState; status_date: string}

type NoteRecord = {content?: string | null}

/** Notes come as a text, or as the records of one or more notes. */
export type EntryNotes = string | NoteRecord | NoteRecord[] | null

/** Time cards have the id of an entry as a number, and work orders as a text. So compare such ids as texts. */
export type EntryId = number | string

/** A user's time on a work order. */
export type TimeEntry = {
  id?: number | string
  /** Digits. An id with "E-" belongs to time from before the time-tracking service. */
  entry_id: string
  event_type_id: number
  start_date: string
  /** Missing while the entry runs. */
  end_date?: string | null
  /** ISO 8601, as in PT4H45M. */
  duration?: string
  user_id: number
  user?: UserRecord
  work_order_id: number
  work_order_user_time_id?: number
  job_id?: number | null
  job?: TimeTrackingJob | null
  work_codes: WorkCode[]
  notes: EntryNotes
  /** Whether the entry can't be changed any more. */
  locked?: boolean
}

/** Whether a user may still change a stretch of their time. */
export type RevisionStatus = {
  can_revise: boolean
  approval_status: 'APPROVED' | 'UNAPPROVED' | 'UNAPPROVED_BY_REVISION'
  approval_setting: 'SOFT' | 'HYBRID' | 'HARD'
  time_is_in_current_reporting_period: boolean
}

/** Where the user was at a clock event. */
export type EntryLocation = {
  location_breadcrumb_id?: number
  event_date: string
  latitude?: number | null
  longitude?: number | null
  coordinate?: {latitude?: number | null; longitude?: number | null} | null
}

/** An entry of the user's own time card. */
export type TimeCardEntry = {
  entry_id: EntryId
  event_type: 'ON' | 'OFF' | 'BREAK'
  event_type_id: number
  start_date: string
  /** Missing while the entry runs. */
  end_date?: string | null
  /** With fractions. */
  total_hours: number | null
  branch_id?: number | null
  branch?: Partial<BranchRecord> | null
  asset_id?: number | null
  asset?: Pick<AssetRecord, 'asset_id' | 'custom_name'> | null
  work_order_id?: number | null
  work_order?: {id: number; work_order_id?: number; name?: string; description?: string} | null
  job_id?: number | null
  job?: TimeTrackingJob | null
  work_codes?: WorkCode[] | null
  notes?: EntryNotes
  latitude?: number | null
  longitude?: number | null
  location_name?: string | null
  locations?: EntryLocation[] | null
  is_revision?: boolean
  needs_revision?: boolean
  /** The first start and end of time that was changed later, as texts for the user. Only some entries have them. */
  humanizedOriginalStartDate?: string | null
  humanizedOriginalEndDate?: string | null
}

export type TimeTrackingJob = {
  job_id: number
  /** The `job_id`, as the list of jobs names it. */
  id?: number
  name: string
  custom_id?: string | null
  geofence_id?: number | null
  geofence?: GeofenceRecord | null
  /** Set on a phase, which is a job below another job. */
  parent_job_id?: number | null
  child_jobs?: TimeTrackingJob[]
  work_codes?: WorkCode[]
}

export type WorkCode = {
  work_code_id: number
  name: string
  /** Digits, held and compared as text. */
  custom_id: string
  joined_code?: string
  description?: string
  work_code_type?: string
  created_by?: UserRecord
  created_date?: string
  work_code_relationships?: WorkCodeRelationship[]
}

export type WorkCodeRelationship = {
  work_code_relationships_type: string
  relationship_entity_id: number
  created_by: UserRecord
  created_date: string
}

/** A user whose product is "WORK_ORDERS" is on the clock only while working on a work order. */
export type TimeTrackingPreferences = {consuming_product_type?: string}

export type CompanyTimePreferences = {
  /** Whether work codes are shown with their `joined_code`, not with their `custom_id`. */
  joined_codes?: boolean
  /** "MONDAY" */
  start_of_work_week?: string
}

type Hours = {
  /** The approval in words: "Approved", "Unapproved" or "Partial". */
  approval_status?: string
  total_hours?: number
  regular_hours?: number
  overtime_hours?: number
  assigned_hours?: number
  unassigned_hours?: number
}

/** Days are ISO 8601 days, the oldest first. */
export type SummaryDay = {date: string; summary?: Hours | null}

/** A user's hours in a range of days. */
export type UserSummary = {totals?: Hours | null; days?: SummaryDay[] | null}

/** A pay period, from day to day. */
export type ReportingPeriod = {start_date: string; end_date: string; locked?: boolean}

export type ReportingPeriodSettings = {frequency?: 'WEEKLY' | 'BI_WEEKLY' | 'SEMI_MONTHLY' | 'MONTHLY'}

/** Whether the time of these days can't be changed any more. */
export type PermalockStatus = {
  /** Whether the company closes its pay periods. */
  enabled?: boolean
  custom_range?: {locked?: boolean; partial?: boolean} | null
}

/** The work schedule of a user. */
export type UserSchedule = {name?: string | null}
