import type {EntryId, TimeCardEntry} from '@/api-types/time'
import type {AppThunk} from '@/store/thunks'
import {isSameTime} from '@/utils/isSameTime'

import {addOrChange, sendIdempotent, sendOnce} from '../request/sendOnce'
import {withTimeout} from '../request/withTimeout'
import {fitBetween} from '../rules/fitBetween'
import {
  asNew,
  type Booking,
  changeTime,
  type ClockEvent,
  hasHappened,
  isBookedAs,
  loadEntriesFrom,
  postEvent,
} from './timeRequests'

/** Writes down the user's time once, even if answers get lost. The promises reject if the time was not written down. */

/** Whether two events have equal content, apart from their time and place. */
const isSameEvent = (one: ClockEvent, other: ClockEvent) => {
  const contentOf = (event: ClockEvent) =>
    JSON.stringify({...event, event_date: undefined, latitude: undefined, longitude: undefined})
  return contentOf(one) === contentOf(other)
}

/**
 * Makes a function for one form or card. It sends a clock event once, however often the user presses the button.
 * `check` rejects if the clock has changed since the user saw it. After an earlier try that had succeeded it doesn't
 * run, because that try has changed the clock.
 */
export function clockOnce() {
  let send = sendOnce<ClockEvent, ClockEvent>()
  let lastType: number | undefined
  return (event: ClockEvent, check?: () => Promise<unknown>): AppThunk<Promise<void>> =>
    async dispatch => {
      // Earlier tries of another type don't matter: users who clock out needn't know whether clocking in has worked.
      if (event.event_type_id !== lastType) send = sendOnce()
      lastType = event.event_type_id
      const steps = {
        send: () => dispatch(postEvent(event)).then(() => event),
        // If this is unknown, the event is sent again. A repeated event counts no time twice, but a missing one could
        // leave a user on paid time.
        async find(earlier: ClockEvent) {
          const isThere = await withTimeout(dispatch(hasHappened(earlier)))
          return isThere ? earlier : undefined
        },
      }
      const {result} = await send(event, {...steps, check})
      // An earlier try had reached the server after all, but the user has entered something else since then.
      if (!isSameEvent(result, event)) await send(event, steps)
    }
}

export type Revision = Booking & {
  start_date: string
  end_date: string
  event_type_id: number
  source_application_id: number
}

const isOfTime = (entry: TimeCardEntry, {start_date, end_date, event_type_id}: Revision) =>
  entry.event_type_id === event_type_id &&
  isSameTime(entry.start_date, start_date) &&
  isSameTime(entry.end_date ?? '', end_date)

/** Changes a time entry. Fields that the revision leaves out stay as they were. */
export const reviseEntry =
  (revision: Revision & {entry_id: EntryId}): AppThunk<Promise<unknown>> =>
  dispatch =>
    sendIdempotent<unknown>({
      send: () => dispatch(changeTime('PATCH', '/revisions', revision)).then(() => true),
      async find() {
        const entries = await dispatch(loadEntriesFrom(revision.start_date))
        return entries.find(
          entry =>
            String(entry.entry_id) === String(revision.entry_id) &&
            isOfTime(entry, revision) &&
            isBookedAs(entry, revision),
        )
      },
    })

/** Replaces the content of a time entry. Empty fields are sent too: if they were left out, they would not change. */
export const replaceEntry = (entry_id: EntryId, revision: Revision) =>
  reviseEntry({
    ...revision,
    job_id: revision.job_id ?? null,
    work_code_ids: revision.work_code_ids ?? null,
    notes: revision.notes ?? '',
    entry_id,
  })

function fit(revision: Revision, neighbours: TimeCardEntry[]): Revision {
  const [startTime, endTime] = [revision.start_date, revision.end_date].map(date => new Date(date))
  const fitted = fitBetween({startTime, endTime}, neighbours)
  return {
    ...revision,
    start_date: fitted.startTime.toISOString(),
    end_date: fitted.endTime.toISOString(),
  }
}

/** Makes a function for one form. It adds one time entry, however often the user presses "Save". */
export function addOnce() {
  const add = addOrChange<Revision, EntryId>()
  /**
   * The id of an equal entry that was there before this form, so that it isn't taken for the one that the form adds.
   * The server refuses a second one.
   */
  let earlierEntry: EntryId | undefined
  return (wanted: Revision): AppThunk<Promise<unknown>> =>
    async dispatch => {
      const loadEntries = ({start_date}: Revision) => dispatch(loadEntriesFrom(start_date))
      const idOf = (time: Revision, held: TimeCardEntry[]) =>
        held.find(entry => isOfTime(entry, time) && isBookedAs(entry, asNew(time)))?.entry_id
      const entries = (await withTimeout(loadEntries(wanted))) ?? []
      const revision = fit(wanted, entries)
      return add(revision, {
        async check() {
          earlierEntry = idOf(revision, entries)
        },
        send: () => dispatch(changeTime('POST', '/revisions', revision)).then(() => 'sent'),
        async find(earlier) {
          const found = idOf(earlier, await loadEntries(earlier))
          return found === earlierEntry ? undefined : found
        },
        change: entryId => dispatch(replaceEntry(entryId, revision)),
      })
    }
}
