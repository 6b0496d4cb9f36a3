import {safeGuardString} from '@/api/request/fetchAndValidate'
import type {TimeCardEntry, UserStatus} from '@/api-types/time'
import {formatNotes} from '@/utils/formatNotes'

import {isOn, OFF_STATE} from './clockState'
import {ONE_MINUTE_IN_MILLISECONDS} from './dates'
import type {ActiveEntry} from './queries/activeEntry'

/** Functions for a user's time entries. In all lists, the oldest entry comes first. */

/** Returns the entry with which the user's current state began. Gaps of up to a minute don't end a state. */
export function getLastConsecutiveStatusEntry(status: string, entries: TimeCardEntry[] = []) {
  if (status === OFF_STATE) return entries.at(-1) ?? null
  let first: TimeCardEntry | null = null
  for (const entry of [...entries].reverse()) {
    const gapMs = first ? Date.parse(first.start_date) - Date.parse(entry.end_date ?? '') : 0
    if (entry.event_type !== status || gapMs > ONE_MINUTE_IN_MILLISECONDS) break
    first = entry
  }
  return first
}

/**
 * Returns since when the user has been in the current state. Without `entries`, this is unknown for a user who is
 * clocked in: `status_date` is when they last changed work, and would look like the beginning of their day.
 */
export function getStatusStart(
  {time_tracking_state: state, status_date}: UserStatus,
  entries?: TimeCardEntry[],
) {
  if (!entries && isOn(state)) return undefined
  const entry = getLastConsecutiveStatusEntry(state, entries)
  if (state === OFF_STATE) return entry?.end_date ?? status_date
  // Right after a clock-in, `entries` may still lack the new entry.
  const gapMs = Date.parse(status_date) - Date.parse(entries?.at(-1)?.end_date ?? status_date)
  return (gapMs <= ONE_MINUTE_IN_MILLISECONDS && entry?.start_date) || status_date
}

/** Returns the ids of the assets on which time was booked last, the latest first. */
export function extractLatestAssetIdsFromEntries(entries: TimeCardEntry[] = [], count = 3) {
  const ids = entries.map(({asset_id}) => asset_id).filter(id => id != null)
  return [...new Set(ids.reverse())].slice(0, count)
}

/** Returns what a clock event needs to continue the work of an entry: its ids, and the records for these ids. */
export function breakEntryIntoEventRequestAndActiveEntryAppends(entry: ActiveEntry) {
  const {asset_id, branch_id, work_order_id, latitude, longitude, location_name} = entry
  const {job, job_id = job?.job_id} = entry // right after time was started on a work order, there is no id
  const notes = formatNotes(entry.notes)
  return {
    eventRequest: {
      asset_id,
      branch_id,
      job_id,
      work_order_id,
      latitude,
      longitude,
      location_name,
      work_code_ids: (entry.work_codes ?? []).map(({work_code_id}) => work_code_id),
      notes: notes && safeGuardString(notes),
    },
    activeEntryAppends: {
      asset: entry.asset,
      branch: entry.branch,
      job,
      workCodes: entry.work_codes,
      workOrder: entry.work_order,
    },
  }
}
