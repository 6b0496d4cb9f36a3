import {soon} from '@/api/soon'
import {fitBetween} from '@/api/thunks/fitBetween'
import type {useForm} from '@/components/useForm'

import type {ActiveEntry} from '../queries/activeEntry'
import {fetchEntriesAround} from '../queries/userEntries'
import {rebase, type WorkForm} from './workForm'

/**
 * Puts the user's changes upon what others have made of the entry since it was opened. Where both have changed the same,
 * there is an objection: the user has to be told of it first.
 */
export async function catchUp(
  entry: ActiveEntry,
  {form, setForm, opened, setOpened}: ReturnType<typeof useForm<WorkForm>>,
  open: (entry: ActiveEntry, now: Date) => WorkForm,
) {
  const entries = (await soon(fetchEntriesAround(entry)).catch(() => undefined)) ?? []
  const latest = entries.find(({entry_id}) => entry_id === entry.entry_id)
  // Time that still runs would end at the same moment as when the form was opened.
  const held = latest ? open(latest, opened.endTime) : opened
  const {form: wanted, overtaken} = rebase(form, opened, held)
  setOpened(held)
  setForm(current => rebase(current, opened, held).form)
  const objection =
    overtaken.length > 0
      ? `Somebody else has changed this meanwhile.\n${overtaken.join('\n')}\nSave again to replace it with yours.`
      : undefined
  const neighbours = entries.filter(other => other !== latest)
  return {latest, held, wanted: {...wanted, ...fitBetween(wanted, neighbours)}, objection}
}
