import {useRef, useState} from 'react'

import {refusalOf} from '@/api/request/ApiError'
import {CHANGE_FAILED} from '@/api/request/FetchWrapper'
import {useFormExit} from '@/components/useFormExit'
import {useOneAtATime} from '@/components/useOneAtATime'
import {logError} from '@/platform/logError'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'
import type {ActionSheetHandle} from '@/ui-kit/ActionSheet'

import {type FieldChange, saveField} from '../saveField'

export type FieldEditor<Value> = ReturnType<typeof useFieldEditor<Value>>

/**
 * Saves the value of a sheet, and closes the sheet when this has succeeded. If it fails, the sheet is open and shows
 * why. If the user has left the sheet, a toast shows it.
 */
export function useFieldEditor<Value>(send: (value: Value) => unknown) {
  const dispatch = useAppDispatch()
  const sheet = useRef<ActionSheetHandle>(null)
  const {isRunning: isSaving, run} = useOneAtATime()
  const [failure, setFailure] = useState<string>()
  const {leave, settle} = useFormExit({
    close: () => {}, // the sheet closes itself
    hasInput: true,
    question: 'Discard your changes?',
    isSaving,
  })

  const save = async (value: Value) => {
    setFailure(undefined)
    try {
      await send(value)
    } catch (error) {
      logError('saveField', {error})
      const reason = refusalOf(error) ?? CHANGE_FAILED
      setFailure(reason)
      if (settle() && sheet.current) sheet.current.setModalVisible(true)
      else dispatch(displayToast(reason, 'error'))
      return
    }
    if (settle()) sheet.current?.setModalVisible(false)
  }
  return {
    sheet,
    save: (value: Value) => void run(() => save(value)),
    isSaving,
    failure,
    /** Asks before input is lost. Resolves to whether the sheet may close. */
    leave,
    forgetFailure: () => setFailure(undefined),
  }
}

/** A `useFieldEditor` that saves one field of a work order. */
export function useWorkOrderEditor(workOrderId: number) {
  const dispatch = useAppDispatch()
  return useFieldEditor((change: FieldChange) => dispatch(saveField(workOrderId, change)))
}
