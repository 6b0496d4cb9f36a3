import {safeGuardString} from '@/api/request/fetchAndValidate'
import type {TimeCardEntry, UserStatus} from '@/api-types/time'
import {formatNotes} from '@/utils/formatNotes'

import {OFF_STATE} from './clockState'
import {ONE_MINUTE_IN_MILLISECONDS} from './dates'
import type {ActiveEntry} from './queries/activeEntry'

/** What follows from a user's time entries. Lists begin with the oldest. */

/** The entry with which the user came into the state that they are in now: breaks of a minute count as none. */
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

/** Since when the user is in the state that they are in now. */
export function getStatusStart(
  {time_tracking_state: state, status_date}: UserStatus,
  entries?: TimeCardEntry[],
) {
  const entry = getLastConsecutiveStatusEntry(state, entries)
  if (state === OFF_STATE) return entry?.end_date ?? status_date
  // Right after a clock-in, the entries at hand may still be those of the time before it.
  const gapMs = Date.parse(status_date) - Date.parse(entries?.at(-1)?.end_date ?? status_date)
  return (gapMs <= ONE_MINUTE_IN_MILLISECONDS && entry?.start_date) || status_date
}

/** The assets that time was booked on last, the latest first. */
export function extractLatestAssetIdsFromEntries(entries: TimeCardEntry[] = [], count = 3) {
  const ids = entries.map(({asset_id}) => asset_id).filter(id => id != null)
  return [...new Set(ids.reverse())].slice(0, count)
}

/** What a clock event needs that goes on with the work of an entry: the ids, and the records behind them. */
export function breakEntryIntoEventRequestAndActiveEntryAppends(entry: ActiveEntry) {
  const {asset_id, branch_id, job_id, work_order_id, latitude, longitude, location_name} = entry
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
      job: entry.job,
      workCodes: entry.work_codes,
      workOrder: entry.work_order,
    },
  }
}
