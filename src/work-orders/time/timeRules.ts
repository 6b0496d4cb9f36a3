import type {TimeEntry} from '@/api-types/time'
import {formatDuration, SHORT_UNITS} from '@/time-cards/durations'
import {sortByDateAsc} from '@/utils/dates'
import {formatNotes} from '@/utils/formatNotes'
import {getFullName} from '@/utils/getFullName'

/** Rules for the time that people have spent on a work order. An entry that still runs counts up to `now`. */

type Span = Pick<TimeEntry, 'start_date' | 'end_date'>

/** Some old entries have no start. They count as nothing. */
const lengthOf = ({start_date, end_date}: Span, now: number) =>
  (end_date ? Date.parse(end_date) : now) - Date.parse(start_date) || 0

const sumOf = (entries: Span[], now: number) => entries.reduce((sum, entry) => sum + lengthOf(entry, now), 0)

/** Leaves out time that belongs to no user. */
export const withUser = (entries: TimeEntry[]) => entries.filter(({user}) => user?.user_id)

export function calculateTotalTime(entries: Span[], now: number) {
  const total = sumOf(entries, now)
  return total > 0 ? formatDuration(total) : 'None'
}

/**
 * Adds up the time of each user, in the order in which the users first appear. If a user's name has
 * changed, it returns the latest.
 */
export function groupTimeByUser(entries: TimeEntry[], now: number) {
  const byUser = new Map<number, TimeEntry[]>()
  for (const entry of entries) {
    const id = entry.user!.user_id
    byUser.set(id, [...(byUser.get(id) ?? []), entry])
  }
  return [...byUser].map(([id, own]) => ({
    id,
    fullName: getFullName(own.at(-1)!.user),
    duration: formatDuration(sumOf(own, now)),
  }))
}

/** Whether the entry is stored in the work order itself, as it was before there were time cards. */
const isOldEntry = ({entry_id}: TimeEntry) => String(entry_id).includes('E-')

/** Prepares the entries for display, the oldest first. */
export const createTimeline = (entries: TimeEntry[], now: number) =>
  sortByDateAsc([...entries], 'start_date').map(entry => ({
    entry,
    duration: formatDuration(lengthOf(entry, now), SHORT_UNITS),
    fullName: getFullName(entry.user),
    notes: formatNotes(entry.notes),
    isOldEntry: isOldEntry(entry),
  }))

export type TimelineEntry = ReturnType<typeof createTimeline>[number]
