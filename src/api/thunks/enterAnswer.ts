import type {TaskItemPatch, WorkOrderTaskItem} from '@/api-types/workOrders'
import type {StoreState} from '@/store/rootReducer'
import {isTyped, putTaskEntry, removeTaskEntry, type TaskEntry} from '@/store/taskEntries'
import type {AppThunk} from '@/store/thunks'

import {fieldOf, getEntryKey, isSame, valueIn} from '../rules/taskEntryRules'

export const findEntry = ({taskEntries}: StoreState, key: string): TaskEntry | undefined =>
  taskEntries.byKey[key]

export const changeEntry =
  (key: string, changes: Partial<TaskEntry>): AppThunk =>
  (dispatch, getState) => {
    const entry = findEntry(getState(), key)
    if (entry) dispatch(putTaskEntry(key, {...entry, ...changes}))
  }

/**
 * Keeps a change of one field, in place of an earlier one. Nothing is sent yet. `hasReadStored`: it also takes the place
 * of what a colleague has written since the user began.
 */
export const enterAnswer =
  (
    workOrderId: number,
    task: WorkOrderTaskItem,
    patch: TaskItemPatch,
    {hasReadStored = false, isTyping = false} = {},
  ): AppThunk =>
  (dispatch, getState) => {
    const field = fieldOf(patch)
    const key = getEntryKey(task, field)
    const earlier = findEntry(getState(), key)
    // A text goes on while its writer is at it, and after a refusal. Of a press, the user has seen what came of it.
    const isOver =
      earlier?.status === 'saved' ? !isTyping : earlier?.status === 'refused' && !isTyped(earlier)
    const {status, sent, tried, replaces, isDelayed}: Partial<TaskEntry> = (!isOver && earlier) || {}
    const stored = valueIn(task, field)
    const seen = hasReadStored ? stored : (replaces ?? stored)
    // Once something was sent, nobody knows whether the server still holds what was there before.
    if (!sent && !tried && isSame(patch, seen)) {
      dispatch(removeTaskEntry(key))
      return
    }
    const {id, task_type_id} = task
    dispatch(
      putTaskEntry(key, {
        workOrderId,
        task: {id, task_type_id},
        patch,
        status: status === 'saving' ? 'saving' : 'entered',
        isDelayed, // A correction of what waits has to wait as well.
        sent,
        tried,
        replaces: seen,
      }),
    )
  }
