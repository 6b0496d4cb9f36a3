import {useRef, useState} from 'react'

import {explain} from '@/api/request/ApiError'
import {useModalForm} from '@/components/useModalForm'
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
  const [failure, setFailure] = useState<string>()
  const {save, leave, isSaving} = useModalForm({
    close: () => sheet.current?.setModalVisible(false),
    hasInput: true,
    question: 'Discard your changes?',
  })

  const sendValue = (value: Value) => async (isOpen: () => boolean) => {
    setFailure(undefined)
    try {
      await send(value)
      return true
    } catch (error) {
      logError('saveField', {error})
      const reason = explain(error, 'Your change could not be saved.')
      setFailure(reason)
      if (isOpen() && sheet.current) sheet.current.setModalVisible(true)
      else dispatch(displayToast(reason, 'error'))
      return false
    }
  }
  return {
    sheet,
    save: (value: Value) => save(sendValue(value)),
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
