import {useApolloClient} from '@apollo/client/react'
import {useNavigation} from '@react-navigation/native'
import {useMutation} from '@tanstack/react-query'
import {useState} from 'react'

import {refusalOf} from '@/api/request/fetchAndValidate'
import {isReported} from '@/api/thunks/follow'
import {refreshCards} from '@/assets/fleet/useLivePositions'
import {
  type AssetFormValues,
  findProblems,
  getChangedFields,
  getDisplayValue,
  LABELS,
  nameWrongFields,
} from '@/assets/form/assetForm'
import {objectionTo} from '@/components/objectionTo'
import {useForm} from '@/components/useForm'
import {useLeaveScreen} from '@/components/useLeaveScreen'
import {useOneAtATime} from '@/components/useOneAtATime'
import {logError} from '@/platform/logError'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'

import {type AssetFile, rebase} from './editForm'
import {reportFailure, sendChanges} from './saveSteps'

export type Editing = {
  /** Loads everything that the form shows. */
  load: () => Promise<AssetFile>
  openForm: (file: AssetFile) => AssetFormValues
}

const NOT_SHOWN = 'Your changes were saved, but the asset could not be loaded again.'

const explain = (failure: unknown) =>
  refusalOf(failure) ?? 'Your changes could not be saved. Please try again.'

/**
 * The form that edits an asset. It sends only what has changed. Before it saves, it loads the asset again, because an
 * earlier attempt may have succeeded and colleagues may have changed something.
 */
export function useAssetEditor(file: AssetFile, {load, openForm}: Editing) {
  const dispatch = useAppDispatch()
  const navigation = useNavigation()
  const fleet = useApolloClient()
  const {form, setForm, opened, setOpened, hasInput} = useForm(() => openForm(file))
  const [showsProblems, setShowsProblems] = useState(false)
  const problems = findProblems(form, opened)
  const wrong = nameWrongFields(problems)

  /** Shows a problem in a toast if the user has left the form, which would show it otherwise. */
  const tellElsewhere = (problem: string) => {
    if (!navigation.isFocused()) dispatch(displayToast(problem, 'error'))
  }

  /** Saves the changes. Resolves to undefined if all is saved, or to a text for the user if the form must stay open. */
  async function send(): Promise<string | undefined> {
    const found = await load()
    const held = openForm(found)
    const {form: wanted, overtaken} = rebase(form, opened, held)
    setOpened(held)
    setForm(wanted)
    const theirs = overtaken.map(field => `${LABELS[field]}: ${getDisplayValue(held, field) || 'nothing'}`)
    const objection = objectionTo(theirs)
    if (objection) return objection

    const changes = {form: wanted, changed: getChangedFields(wanted, held), file: found}
    const {saved, failures} = await sendChanges(changes, async () => openForm(await load()))
    if (failures.length === 0) {
      // Updates the asset in the store for the screen below. If this fails, that screen still shows the old values.
      await load().catch(() => dispatch(displayToast(NOT_SHOWN, 'warning')))
      refreshCards(fleet, id => id === file.asset.asset_id)
      return undefined
    }
    setOpened({...held, ...Object.fromEntries(saved.map(field => [field, wanted[field]]))})
    return failures.map(reportFailure).join('\n\n')
  }

  const {run} = useOneAtATime()
  const {mutateAsync, isPending, isError, data, error} = useMutation({
    mutationFn: send,
    onSuccess(problem) {
      if (problem) tellElsewhere(problem)
      else leave()
    },
    onError(failure) {
      logError('saveAsset', {error: failure, context: {assetId: file.asset.asset_id}})
      tellElsewhere(explain(failure))
    },
  })
  const leave = useLeaveScreen(hasInput, 'Discard your changes?', isPending)
  const save = () => {
    setShowsProblems(true)
    if (!hasInput) leave()
    else if (!wrong) void run(() => mutateAsync().catch(isReported))
  }
  return {
    form,
    change: (changes: Partial<AssetFormValues>) => setForm(current => ({...current, ...changes})),
    problems: showsProblems ? problems : {},
    save,
    isSaving: isPending,
    failure: showsProblems && wrong ? wrong : isError ? explain(error) : data,
  }
}
