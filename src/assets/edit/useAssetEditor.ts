import {useMutation} from '@tanstack/react-query'
import {useState} from 'react'

import {refusalOf} from '@/api/fetchAndValidate'
import {
  type AssetFormValues,
  describeValue,
  findProblems,
  getChangedFields,
  LABELS,
} from '@/assets/form/assetForm'
import {useForm} from '@/components/useForm'
import {useLeave} from '@/components/useLeave'
import {logError} from '@/platform/logError'

import {type AssetFile, rebase} from './editForm'
import {sendChanges} from './saveSteps'

export type Editing = {
  /** Loads all that the form shows. */
  load: () => Promise<AssetFile>
  openForm: (file: AssetFile) => AssetFormValues
}

const NOT_SAVED = 'Your changes could not be saved. Please try again.'

/**
 * A form over an asset, of which only the changes are sent. What became of an earlier try, and what others have changed
 * meanwhile, is looked at first.
 */
export function useAssetEditor(file: AssetFile, {load, openForm}: Editing) {
  const {form, setForm, opened, setOpened, hasInput} = useForm(() => openForm(file))
  const leave = useLeave(hasInput, 'Discard your changes?')
  const [showsProblems, setShowsProblems] = useState(false)
  const problems = findProblems(form, opened)

  /** What the servers hold now, and the user's changes upon it. */
  const goOnFrom = (held: AssetFormValues, wanted: AssetFormValues) => {
    setOpened(held)
    setForm(wanted)
  }

  /** Resolves to what keeps the form open; to nothing once all is saved. */
  async function send(): Promise<string | undefined> {
    const found = await load()
    const held = openForm(found)
    const {form: wanted, overtaken} = rebase(form, opened, held)
    goOnFrom(held, wanted)
    if (overtaken.length > 0) {
      const theirs = overtaken.map(field => `${LABELS[field]}: ${describeValue(held[field]) || 'nothing'}`)
      return `Somebody else has changed this meanwhile.\n${theirs.join('\n')}\nSave again to replace it with yours.`
    }

    const failures = await sendChanges({form: wanted, changed: getChangedFields(wanted, held), file: found})
    const after = await load().then(openForm, () => undefined)
    const left = after && rebase(wanted, held, after).form
    if (after && left) goOnFrom(after, left)

    // An answer may have got lost after the server had done its work.
    const open = after && left && getChangedFields(left, after)
    return failures
      .filter(({fields}) => !open || fields.some(field => open.includes(field)))
      .map(({text, error}) => {
        logError(text, {error, context: {assetId: found.asset.asset_id}})
        const reason = refusalOf(error)
        return reason ? `${text}: ${reason}` : `${text}.`
      })
      .join('\n\n')
  }

  const {mutate, isPending, data, error} = useMutation({
    mutationFn: send,
    onSuccess: problem => {
      if (!problem) leave()
    },
    onError: failure => logError('saveAsset', {error: failure, context: {assetId: file.asset.asset_id}}),
  })
  const save = () => {
    setShowsProblems(true)
    if (!hasInput) leave()
    else if (Object.keys(problems).length === 0) mutate()
  }
  return {
    form,
    change: (changes: Partial<AssetFormValues>) => setForm(current => ({...current, ...changes})),
    problems: showsProblems ? problems : {},
    save,
    isSaving: isPending,
    failure: error ? (refusalOf(error) ?? NOT_SAVED) : data,
  }
}
