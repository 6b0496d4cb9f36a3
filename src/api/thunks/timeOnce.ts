import type {TimeCardEntry} from '@/api-types/time'
import type {AppThunk} from '@/store/thunks'
import {isSameTime} from '@/utils/isSameTime'

import {addOrChange, bringAbout, sendOnce} from '../request/sendOnce'
import {soon} from '../request/soon'
import {fitBetween} from './fitBetween'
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

/** Writes the user's time down once, whatever becomes of the answers. These promises reject if that has failed. */

/** Whether two events say the same, apart from when and where. */
const isSameEvent = (one: ClockEvent, other: ClockEvent) => {
  const contentOf = (event: ClockEvent) =>
    JSON.stringify({...event, event_date: undefined, latitude: undefined, longitude: undefined})
  return contentOf(one) === contentOf(other)
}

/**
 * Makes a function for one form or card, which sends a clock event once, however often the user presses. `check` rejects
 * where the clock stands otherwise than the user has seen it. What an earlier try has brought about is no reason to.
 */
export function clockOnce() {
  let send = sendOnce<ClockEvent, ClockEvent>()
  let lastType: number | undefined
  return (event: ClockEvent, check?: () => Promise<unknown>): AppThunk<Promise<void>> =>
    async dispatch => {
      // Whoever wants to go home doesn't ask what has become of the coming.
      if (event.event_type_id !== lastType) send = sendOnce()
      lastType = event.event_type_id
      const steps = {
        send: () => dispatch(postEvent(event)).then(() => event),
        // Where nobody can tell, it goes out again: an event more counts no time twice, one less keeps people on paid time.
        async find(earlier: ClockEvent) {
          const isThere = await soon(dispatch(hasHappened(earlier))).catch(() => false)
          return isThere ? earlier : undefined
        },
      }
      const {result} = await send(event, {...steps, check})
      // An earlier try had reached the server after all, but the user wants something else now.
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

/** Changes an entry. What the revision leaves out stays as it was. */
export const reviseEntry =
  (revision: Revision & {entry_id: string}): AppThunk<Promise<unknown>> =>
  dispatch =>
    bringAbout<unknown>({
      send: () => dispatch(changeTime('PATCH', '/revisions', revision)).then(() => true),
      async find() {
        const entries = await dispatch(loadEntriesFrom(revision.start_date))
        return entries.find(
          entry =>
            entry.entry_id === revision.entry_id && isOfTime(entry, revision) && isBookedAs(entry, revision),
        )
      },
    })

/** What was taken out of an entry goes as null: left out, it would stay. */
export const replaceEntry = (entry_id: string, revision: Revision) =>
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

/** Makes a function for one form, which writes down one stretch of time, however often the user presses "Save". */
export function addOnce() {
  const add = addOrChange<Revision, string>()
  /** An entry that says the same, but was there before this form. The server refuses a second one. */
  let earlierEntry: string | undefined
  return (wanted: Revision): AppThunk<Promise<unknown>> =>
    async dispatch => {
      const loadEntries = ({start_date}: Revision) => dispatch(loadEntriesFrom(start_date))
      const idOf = (time: Revision, held: TimeCardEntry[]) =>
        held.find(entry => isOfTime(entry, time) && isBookedAs(entry, asNew(time)))?.entry_id
      const entries = (await soon(loadEntries(wanted)).catch(() => undefined)) ?? []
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
