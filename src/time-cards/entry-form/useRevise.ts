import {ApiError} from '@/api/request/ApiError'
import {reasonOf} from '@/api/thunks/clock'
import type {EntryId} from '@/api-types/time'
import {logError} from '@/platform/logError'

import type {ActiveEntry} from '../queries/activeEntry'
import {
  useMutateCreateUserEntryRevision,
  useMutateUpdateEmployeeEntryRevision,
} from '../queries/entryRevisions'
import {REVISION_STATUS_MESSAGE} from '../revisionMessages'
import {loadAndMerge, type HeldForm} from './mergeIntoLatest'
import {openWorkForm, revisionOf, type WorkForm} from './workForm'

/** Returns a function that saves past time. It resolves to the reason if that fails. */
export function useRevise(
  entry: ActiveEntry | null | undefined,
  held: HeldForm,
  complete: (form: WorkForm) => Promise<WorkForm>,
) {
  const create = useMutateCreateUserEntryRevision()
  const update = useMutateUpdateEmployeeEntryRevision()

  async function change(current: ActiveEntry, entry_id: EntryId) {
    const open = (latest: ActiveEntry, now: Date) => openWorkForm(latest, held.opened.startTime, now)
    const {wanted, conflict} = await loadAndMerge(current, held, open)
    if (conflict) return conflict
    await update.mutateAsync({entryRevisionRequest: {...revisionOf(await complete(wanted), true), entry_id}})
    return undefined
  }

  return async () => {
    try {
      if (entry?.entry_id) return await change(entry, entry.entry_id)
      await create.mutateAsync({entryRevisionRequest: revisionOf(await complete(held.form), false)})
      return undefined
    } catch (error) {
      logError('reviseTime', {error, context: {entryId: entry?.entry_id}})
      const isGone = error instanceof ApiError && error.status === 404
      return reasonOf(error) ?? REVISION_STATUS_MESSAGE[isGone ? 'gone' : 'permalocked']
    }
  }
}
