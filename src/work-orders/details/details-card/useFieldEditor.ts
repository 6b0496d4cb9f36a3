import {useMutation} from '@tanstack/react-query'
import {useRef} from 'react'

import {refusalOf} from '@/api/fetchAndValidate'
import {logError} from '@/platform/logError'
import {useAppDispatch} from '@/store/hooks'
import type {ActionSheetHandle} from '@/ui-kit/ActionSheet'

import {type FieldChange, saveField} from '../saveField'

export type FieldEditor<Value> = ReturnType<typeof useFieldEditor<Value>>

/** A sheet and what it saves. It closes when that has succeeded; otherwise it is open and says why. */
export function useFieldEditor<Value>(send: (value: Value) => unknown) {
  const sheet = useRef<ActionSheetHandle>(null)
  const {mutate, isPending, error, reset} = useMutation({
    mutationFn: async (value: Value) => send(value),
    onSuccess: () => sheet.current?.setModalVisible(false),
    onError(failure) {
      logError('saveField', {error: failure})
      sheet.current?.setModalVisible(true)
    },
  })
  return {
    sheet,
    save: (value: Value) => mutate(value),
    isSaving: isPending,
    failure: error ? (refusalOf(error) ?? 'This could not be saved. Please try again.') : undefined,
    forgetFailure: reset,
  }
}

/** The same for a field of a work order. */
export function useWorkOrderEditor(workOrderId: number) {
  const dispatch = useAppDispatch()
  return useFieldEditor((change: FieldChange) => dispatch(saveField(workOrderId, change)))
}
