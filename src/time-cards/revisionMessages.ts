import {LOCKED_PERIOD} from '@/store/timeTracking'

/** Tells the user why time can't be changed, or what a change leads to. */
export const REVISION_STATUS_MESSAGE = {
  permalocked: LOCKED_PERIOD,
  hardApproved: 'This day is Approved. Contact an administrator to Unapprove to make changes.',
  softApproved: 'This day is Approved. Adding or editing time will change its status to Unapproved.',
  gone: 'This time is no longer on this day. Somebody may have changed or removed it.',
  running: 'This time is still running. Saving stops it at the End Time.',
}
