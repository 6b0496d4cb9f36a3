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
 * A sheet and what it saves. It closes when that has succeeded; otherwise it is open and says why. Whoever has left it
 * is told in a toast.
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
    close: () => {}, // the sheet does that
    hasInput: true,
    question: 'Discard your changes?',
    isSaving: isPending,
  })
  return {
    sheet,
    save: (value: Value) => void run(() => mutateAsync(value).catch(isReported)),
    isSaving: isPending,
    // Without an answer the store's thunks reject with nothing.
    failure: isError ? explain(error) : undefined,
    /** Asks whoever would rather not wait. Resolves to whether the sheet may close. */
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
