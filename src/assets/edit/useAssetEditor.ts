import {useApolloClient} from '@apollo/client/react'
import {useNavigation} from '@react-navigation/native'
import {useState} from 'react'

import {refusalOf} from '@/api/request/ApiError'
import {refreshCards} from '@/assets/fleet/useLivePositions'
import {
  type AssetFormValues,
  findProblems,
  getChangedFields,
  getDisplayValue,
  LABELS,
  nameWrongFields,
} from '@/assets/form/assetForm'
import {describeConflicts} from '@/components/describeConflicts'
import {useForm} from '@/components/useForm'
import {useLeaveScreen} from '@/components/useLeaveScreen'
import {useOneAtATime} from '@/components/useOneAtATime'
import {logError} from '@/platform/logError'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'

import {type AssetData, mergeChanges} from './editForm'
import {reportFailure, sendChanges} from './saveSteps'

export type Editing = {
  /** Loads everything that the form shows. */
  load: () => Promise<AssetData>
  openForm: (data: AssetData) => AssetFormValues
}

const NOT_SHOWN = 'Your changes were saved, but the asset could not be loaded again.'
const NOT_SAVED = 'Your changes could not be saved. Please try again.'

/**
 * The form that edits an asset. It sends only what has changed. Before it saves, it loads the asset again, because an
 * earlier attempt may have succeeded and colleagues may have changed something.
 */
export function useAssetEditor(data: AssetData, {load, openForm}: Editing) {
  const dispatch = useAppDispatch()
  const navigation = useNavigation()
  const fleet = useApolloClient()
  const {form, setForm, opened, setOpened, hasInput} = useForm(() => openForm(data))
  const [showsProblems, setShowsProblems] = useState(false)
  const problems = findProblems(form, opened)
  const wrong = nameWrongFields(problems)

  /** Saves the changes. Resolves to undefined if all is saved, or to a text for the user if the form must stay open. */
  async function send(): Promise<string | undefined> {
    const found = await load()
    const held = openForm(found)
    const {form: wanted, conflicts} = mergeChanges(form, opened, held)
    setOpened(held)
    setForm(wanted)
    const theirs = conflicts.map(field => `${LABELS[field]}: ${getDisplayValue(held, field) || 'nothing'}`)
    const conflict = describeConflicts(theirs)
    if (conflict) return conflict

    const changes = {form: wanted, changed: getChangedFields(wanted, held), data: found}
    const {saved, failures} = await sendChanges(changes, async () => openForm(await load()))
    if (failures.length === 0) {
      // Updates the asset in the store for the screen below. If this fails, that screen still shows the old values.
      await load().catch(() => dispatch(displayToast(NOT_SHOWN, 'warning')))
      refreshCards(fleet, id => id === data.asset.asset_id)
      return undefined
    }
    setOpened({...held, ...Object.fromEntries(saved.map(field => [field, wanted[field]]))})
    return failures.map(reportFailure).join('\n\n')
  }

  const {isRunning: isSaving, run} = useOneAtATime()
  const [failure, setFailure] = useState<string>()
  const leave = useLeaveScreen(hasInput, 'Discard your changes?', isSaving)
  const sendAndLeave = async () => {
    setFailure(undefined)
    const problem = await send().catch(error => {
      logError('saveAsset', {error, context: {assetId: data.asset.asset_id}})
      return refusalOf(error) ?? NOT_SAVED
    })
    if (!problem) return leave()
    setFailure(problem)
    if (!navigation.isFocused()) dispatch(displayToast(problem, 'error'))
  }
  const save = () => {
    setShowsProblems(true)
    if (!hasInput) leave()
    else if (!wrong) void run(sendAndLeave)
  }
  return {
    form,
    change: (changes: Partial<AssetFormValues>) => setForm(current => ({...current, ...changes})),
    problems: showsProblems ? problems : {},
    save,
    isSaving,
    failure: (showsProblems && wrong) || failure,
  }
}
