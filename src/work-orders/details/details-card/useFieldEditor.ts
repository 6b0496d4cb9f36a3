import {useMutation} from '@tanstack/react-query'
import {useRef} from 'react'

import {refusalOf} from '@/api/request/fetchAndValidate'
import {CHANGE_FAILED} from '@/api/request/FetchWrapper'
import {isReported} from '@/api/thunks/follow'
import {useFormExit} from '@/components/useFormExit'
import {useOneAtATime} from '@/components/useOneAtATime'
import {logError} from '@/platform/logError'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'
import type {ActionSheetHandle} from '@/ui-kit/ActionSheet'

import {type FieldChange, saveField} from '../saveField'

export type FieldEditor<Value> = ReturnType<typeof useFieldEditor<Value>>

const explain = (failure: unknown) => refusalOf(failure) ?? CHANGE_FAILED

/**
 * Saves the value of a sheet, and closes the sheet when this has succeeded. If it fails, the sheet is open and shows
 * why. If the user has left the sheet, a toast shows it.
 */
export function useFieldEditor<Value>(send: (value: Value) => unknown) {
  const dispatch = useAppDispatch()
  const sheet = useRef<ActionSheetHandle>(null)
  const {run} = useOneAtATime()
  const {mutateAsync, isPending, isError, error, reset} = useMutation({
    mutationFn: async (value: Value) => send(value),
    onSuccess() {
      if (settle()) sheet.current?.setModalVisible(false)
    },
    onError(failure) {
      logError('saveField', {error: failure})
      if (settle() && sheet.current) sheet.current.setModalVisible(true)
      else dispatch(displayToast(explain(failure), 'error'))
    },
  })
  const {leave, settle} = useFormExit({
    close: () => {}, // the sheet closes itself
    hasInput: true,
    question: 'Discard your changes?',
    isSaving: isPending,
  })
  return {
    sheet,
    save: (value: Value) => void run(() => mutateAsync(value).catch(isReported)),
    isSaving: isPending,
    // Check `isError`, not `error`: without an answer, the store's thunks reject with undefined.
    failure: isError ? explain(error) : undefined,
    /** Asks before input is lost. Resolves to whether the sheet may close. */
    leave,
    forgetFailure() {
      if (!isPending) reset()
    },
  }
}

/** A `useFieldEditor` that saves one field of a work order. */
export function useWorkOrderEditor(workOrderId: number) {
  const dispatch = useAppDispatch()
  return useFieldEditor((change: FieldChange) => dispatch(saveField(workOrderId, change)))
}
