import {use, useEffect, useEffectEvent} from 'react'

import {getEntryKey, isOvertaken, isSame, isStored, type TaskField} from '@/api/rules/taskEntryRules'
import {enterAnswer} from '@/api/thunks/enterAnswer'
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

/** One field of a task: what the server holds, or what the user has entered since. */
export function useAnswer<Field extends TaskField>(
  task: WorkOrderTaskItem,
  field: Field,
  /** Nothing takes the place of a text while its writer is at it, though it has been saved at each halt. */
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
  // A refused text waits for its writer. A refused press is undone, and can be done again.
  const isEntered = entry && (isRefused ? isTyped(entry) : isTyping || entry.status !== 'saved')

  const enter = (value: TaskItemPatch[Field], hasReadStored?: boolean) => {
    if (isRefused) {
      // The user has read it.
      dispatch(dismissError())
      hide()
    }
    dispatch(enterAnswer(workOrderId, task, {[field]: value}, {hasReadStored, isTyping}))
  }
  const save = async () => {
    const reason = await dispatch(saveAnswer(key))
    // By now another task may be on the screen.
    if (reason) show({...FAILURE_TOAST, message: `${task.display_name}: ${reason}`})
  }
  /** Saves what was entered, and goes on to the next task if there is no more to say. */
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
    /** Why it was refused, or what its user has to do. */
    reason: entry?.reason,
    /** What a colleague has written in the meantime. */
    newer: isEntered && isOvertaken(entry, task) ? (stored ?? '') : undefined,
    enter,
    save,
    finish,
  }
}

/** The same for what is entered bit by bit: it saves itself at each halt, and at the latest when its field goes. */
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
