import {soon} from '@/api/request/soon'
import {fitBetween} from '@/api/thunks/fitBetween'
import {objectionTo} from '@/components/objectionTo'

import type {ActiveEntry} from '../queries/activeEntry'
import {fetchEntriesAround} from '../queries/userEntries'
import type {useTimeForm} from './useTimeForm'
import {rebase, type WorkForm} from './workForm'

type Held = ReturnType<typeof useTimeForm>

/**
 * Puts the user's changes upon what others have made of the work since the form was opened. Where both have changed the
 * same, there is an objection: the user has to be told of it first.
 */
export function putUpon(latest: WorkForm, {form, setForm, opened, setOpened, getSent}: Held) {
  const {form: wanted, overtaken} = rebase(form, opened, latest, getSent())
  setOpened(latest)
  setForm(current => rebase(current, opened, latest).form)
  return {wanted, objection: objectionTo(overtaken)}
}

/** The same for an entry of the past, whose neighbours may have moved. */
export async function catchUp(
  entry: ActiveEntry,
  form: Held,
  open: (entry: ActiveEntry, now: Date) => WorkForm,
) {
  const entries = (await soon(fetchEntriesAround(entry)).catch(() => undefined)) ?? []
  const latest = entries.find(({entry_id}) => entry_id === entry.entry_id)
  // Time that still runs would end at the same moment as when the form was opened.
  const {wanted, objection} = putUpon(latest ? open(latest, form.opened.endTime) : form.opened, form)
  const neighbours = entries.filter(other => other !== latest)
  const span = wanted.isTimeChosen && fitBetween(wanted, neighbours)
  return {latest, wanted: {...wanted, ...span}, objection}
}
