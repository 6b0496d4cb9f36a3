import type {AppThunk} from '@/store/thunks'

import {sendOnce} from '../sendOnce'
import {changeTime, type ClockEvent, findRevised, hasHappened, postEvent} from './timeRequests'

/** Writes the user's time down once, whatever becomes of the answers. These promises reject if that has failed. */

/** The same again, though later and elsewhere. */
const isSameEvent = (one: ClockEvent, other: ClockEvent) => {
  const contentOf = (event: ClockEvent) =>
    JSON.stringify({...event, event_date: undefined, latitude: undefined, longitude: undefined})
  return contentOf(one) === contentOf(other)
}

/** Makes a function for one form or card, which sends a clock event once, however often the user presses. */
export function clockOnce() {
  const send = sendOnce<ClockEvent, ClockEvent>()
  return (event: ClockEvent): AppThunk<Promise<void>> =>
    async dispatch => {
      const steps = {
        send: () => dispatch(postEvent(event)).then(() => event),
        find: async (earlier: ClockEvent) => ((await dispatch(hasHappened(earlier))) ? earlier : undefined),
      }
      const {result} = await send(event, steps)
      // An earlier try had reached the server after all, but the user wants something else now.
      if (!isSameEvent(result, event)) await send(event, steps)
    }
}

export type Revision = {
  start_date: string
  end_date: string
  event_type_id: number
  source_application_id: number
  branch_id?: number | null
  asset_id?: number | null
  work_order_id?: number | null
  job_id?: number | null
  work_code_ids?: number[] | null
  notes?: string
}

/** What was taken out of an entry goes as null: left out, it would stay. */
export const replaceEntry = (entry_id: string, revision: Revision) =>
  changeTime('PATCH', '/revisions', {
    ...revision,
    job_id: revision.job_id ?? null,
    work_code_ids: revision.work_code_ids ?? null,
    notes: revision.notes ?? '',
    entry_id,
  })

/** Makes a function for one form, which writes down one stretch of time, however often the user presses "Save". */
export function addOnce() {
  const add = sendOnce<Revision, string>()
  let entryId: string | undefined
  /** One of the same hours, of which the server will say that it is in the way. */
  let earlierEntry: string | undefined
  return (revision: Revision): AppThunk<Promise<void>> =>
    async dispatch => {
      if (!entryId) {
        const find = async (time: Revision) => (await dispatch(findRevised(time)))?.entry_id
        const {result, isOutdated} = await add(revision, {
          async check() {
            earlierEntry = await find(revision).catch(() => undefined)
          },
          send: () => dispatch(changeTime('POST', '/revisions', revision)).then(() => 'sent'),
          async find(earlier) {
            const found = await find(earlier)
            return found === earlierEntry ? undefined : found
          },
        })
        if (!isOutdated) return
        entryId = result
      }
      // An earlier try had reached the server after all, but the form has been changed since.
      await dispatch(replaceEntry(entryId, revision))
    }
}
