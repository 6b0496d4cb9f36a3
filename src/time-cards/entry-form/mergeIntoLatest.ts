import {withTimeout} from '@/api/request/withTimeout'
import {fitBetween} from '@/api/rules/fitBetween'
import {describeConflicts} from '@/components/describeConflicts'
import type {useForm} from '@/components/useForm'

import type {ActiveEntry} from '../queries/activeEntry'
import {fetchEntriesAround} from '../queries/userEntries'
import {mergeChanges, type WorkForm} from './workForm'

/** A form of time, as `useForm` holds it. */
export type HeldForm = ReturnType<typeof useForm<WorkForm>>

/**
 * Puts the user's changes into the latest record, which others may have changed since the form was opened. If both have
 * changed the same part, the result has a `conflict`: the user must read it before anything is saved.
 */
export function mergeIntoLatest(latest: WorkForm, {form, setForm, opened, setOpened}: HeldForm) {
  const {form: wanted, conflicts} = mergeChanges(form, opened, latest)
  setOpened(latest)
  setForm(current => mergeChanges(current, opened, latest).form)
  return {wanted, conflict: describeConflicts(conflicts)}
}

/** Loads a past entry and does what `mergeIntoLatest` does. New times are also fitted between the neighbouring entries. */
export async function loadAndMerge(
  entry: ActiveEntry,
  form: HeldForm,
  open: (entry: ActiveEntry, now: Date) => WorkForm,
) {
  const entries = (await withTimeout(fetchEntriesAround(entry))) ?? []
  const latest = entries.find(({entry_id}) => String(entry_id) === String(entry.entry_id))
  // An entry that still runs gets the same end as when the form was opened.
  const {wanted, conflict} = mergeIntoLatest(latest ? open(latest, form.opened.endTime) : form.opened, form)
  const neighbours = entries.filter(other => other !== latest)
  const span = wanted.isTimeChosen && fitBetween(wanted, neighbours)
  return {latest, wanted: {...wanted, ...span}, conflict}
}
