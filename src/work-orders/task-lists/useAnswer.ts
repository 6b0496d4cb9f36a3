import {use, useEffect, useEffectEvent} from 'react'

import {getEntryKey, hasConflict, isSame, isStored, type TaskField} from '@/api/rules/taskEntryRules'
import {queueAnswer} from '@/api/thunks/queueAnswer'
import {saveAnswer} from '@/api/thunks/saveAnswer'
import type {TaskItemPatch, WorkOrderTaskItem} from '@/api-types/workOrders'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {isTyped} from '@/store/taskEntries'
import {dismissError} from '@/store/toast'
import {FAILURE_TOAST} from '@/ui-kit/toast/failureToast'
import {ToastContext} from '@/ui-kit/toast/ToastProvider'
import {useDebouncedValue} from '@/utils/useDebouncedValue'

import {useTaskListsContext} from './TaskListsContext'

const AUTOSAVES_AFTER_MS = 1500

/**
 * Returns one field of a task: what the user has entered, or else what the server holds. Also
 * returns functions to change it.
 */
export function useAnswer<Field extends TaskField>(
  task: WorkOrderTaskItem,
  field: Field,
  /** While the user is typing, nothing replaces the text, even if it was already saved during a pause. */
  isTyping = false,
) {
  const dispatch = useAppDispatch()
  const {workOrderId, onTaskUpdateCallback} = useTaskListsContext()
  const {show, hide} = use(ToastContext)
  const key = getEntryKey(task, field)
  const entry = useAppSelector(({taskEntries}) => taskEntries.byKey[key])

  const stored = (task as TaskItemPatch)[field]
  const entered = entry?.patch[field]
  const isRefused = entry?.status === 'refused'
  // A refused text stays, so that the user can correct it. A refused press is undone, and the user can press again.
  const isEntered = entry && (isRefused ? isTyped(entry) : isTyping || entry.status !== 'saved')

  const enter = (value: TaskItemPatch[Field], hasReadStored?: boolean) => {
    if (isRefused) {
      // The user has read the error.
      dispatch(dismissError())
      hide()
    }
    dispatch(queueAnswer(workOrderId, task, {[field]: value}, {hasReadStored, isTyping}))
  }
  const save = async () => {
    const reason = await dispatch(saveAnswer(key))
    // The user may be on another task by now, so the message names the task.
    if (reason) show({...FAILURE_TOAST, message: `${task.display_name}: ${reason}`})
  }
  /** Saves the answer. If it is positive, it also shows the next task. */
  const finish = (value: TaskItemPatch[Field], isStillTyping?: boolean) => {
    onTaskUpdateCallback(task, {[field]: value}, isStillTyping)
    void save()
  }

  return {
    value: isEntered ? entered : stored,
    patch: entry?.patch,
    isWaiting:
      (entry?.status === 'entered' || entry?.status === 'saving') &&
      !(entry.sent && isSame(entry.patch, entry.sent)),
    isSaving: entry?.status === 'saving' || entry?.status === 'confirmed',
    isSaved: entry?.status === 'saved' && isStored(entry.patch, task),
    isRefused,
    isDelayed: entry?.isDelayed,
    /** Why the entry was refused, or what the user has to do. */
    reason: entry?.reason,
    /** The text that a colleague has written in the meantime. */
    newer: isEntered && hasConflict(entry, task) ? (stored ?? '') : undefined,
    enter,
    save,
    finish,
  }
}

/**
 * Like `useAnswer`, for a text. It is saved when the user stops typing, and at the latest when the field disappears.
 */
export function useAutosave<Field extends TaskField>(
  task: WorkOrderTaskItem,
  field: Field,
  isTyping?: boolean,
) {
  const entry = useAnswer(task, field, isTyping)
  useDebouncedValue(entry.patch, AUTOSAVES_AFTER_MS, patch => {
    if (patch && entry.isWaiting) entry.finish(patch[field], isTyping)
  })

  const save = useEffectEvent(() => void entry.save())
  useEffect(() => () => save(), [])
  return entry
}
