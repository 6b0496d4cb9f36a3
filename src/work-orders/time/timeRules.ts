import type {TimeEntry} from '@/api-types/time'
import {formatDuration, SHORT_UNITS} from '@/time-cards/durations'
import {sortByDateAsc} from '@/utils/dates'
import {formatNotes} from '@/utils/formatNotes'
import {getFullName} from '@/utils/getFullName'

/** What is true of the time that people have spent on a work order. An entry that still runs counts up to now. */

type Span = Pick<TimeEntry, 'start_date' | 'end_date'>

const lengthOf = ({start_date, end_date}: Span, now: number) =>
  (end_date ? Date.parse(end_date) : now) - Date.parse(start_date)

const sumOf = (entries: Span[], now: number) => entries.reduce((sum, entry) => sum + lengthOf(entry, now), 0)

/** Nobody is shown time that belongs to no one. */
export const withUser = (entries: TimeEntry[]) => entries.filter(({user}) => user?.user_id)

export function calculateTotalTime(entries: Span[], now: number) {
  const total = sumOf(entries, now)
  return total > 0 ? formatDuration(total) : 'None'
}

/** In the order in which they first appear. Whoever has changed their name is called by the new one. */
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

/** Kept with the work order, before there were time cards. */
const isOldEntry = ({entry_id}: TimeEntry) => String(entry_id).includes('E-')

/** The oldest first. */
export const createTimeline = (entries: TimeEntry[], now: number) =>
  sortByDateAsc([...entries], 'start_date').map(entry => ({
    entry,
    duration: formatDuration(lengthOf(entry, now), SHORT_UNITS),
    fullName: getFullName(entry.user),
    notes: formatNotes(entry.notes),
    isOldEntry: isOldEntry(entry),
  }))

export type TimelineEntry = ReturnType<typeof createTimeline>[number]
