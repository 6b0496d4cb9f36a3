import {useNavigation} from '@react-navigation/native'

import {ApiError} from '@/api/fetchAndValidate'
import {reasonOf} from '@/api/thunks/timeTracking'
import type {useForm} from '@/components/useForm'
import {logError} from '@/platform/logError'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'

import type {ActiveEntry} from '../queries/activeEntry'
import {
  useMutateCreateUserEntryRevision,
  useMutateUpdateEmployeeEntryRevision,
} from '../queries/entryRevisions'
import {fetchEntry} from '../queries/userEntries'
import {soon} from '../queryClient'
import {REVISION_STATUS_MESSAGE} from '../revisionMessages'
import {openWorkForm, rebase, revisionOf, type WorkForm} from './workForm'

/**
 * Writes past time down. Resolves to the reason if that has failed. What others have changed in an entry since it was
 * opened stays, or the user is told of it first.
 */
export function useRevise(
  entry: ActiveEntry | null | undefined,
  {form, setForm, opened, setOpened}: ReturnType<typeof useForm<WorkForm>>,
  complete: (form: WorkForm, opened: WorkForm) => WorkForm,
) {
  const dispatch = useAppDispatch()
  const navigation = useNavigation()
  const create = useMutateCreateUserEntryRevision()
  const update = useMutateUpdateEmployeeEntryRevision()

  async function change(entry_id: string) {
    const latest = await soon(fetchEntry(entry!)).catch(() => undefined)
    // Time that still runs would end at the same moment as when the form was opened.
    const held = latest ? openWorkForm(latest, opened.startTime, opened.endTime) : opened
    const {form: wanted, overtaken} = rebase(form, opened, held)
    setOpened(held)
    setForm(current => rebase(current, opened, held).form)
    if (overtaken.length > 0)
      return `Somebody else has changed this meanwhile.\n${overtaken.join('\n')}\nSave again to replace it with yours.`
    await update.mutateAsync({entryRevisionRequest: {...revisionOf(complete(wanted, held), true), entry_id}})
    return undefined
  }

  async function save() {
    try {
      if (entry?.entry_id) return await change(entry.entry_id)
      await create.mutateAsync({entryRevisionRequest: revisionOf(complete(form, opened), false)})
      return undefined
    } catch (error) {
      logError('reviseTime', {error, context: {entryId: entry?.entry_id}})
      const isGone = error instanceof ApiError && error.status === 404
      return reasonOf(error) ?? REVISION_STATUS_MESSAGE[isGone ? 'gone' : 'permalocked']
    }
  }

  return async () => {
    const reason = await save()
    // Whoever has gone elsewhere would take it for saved.
    if (reason && !navigation.isFocused()) dispatch(displayToast(`Time Cards: ${reason}`, 'error'))
    return reason
  }
}
