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
 * Stores what the user has entered for one field of a task, in place of an earlier entry. Sends nothing yet.
 * `hasReadStored`: the user has read what the task holds now, so the entry may replace even a colleague's value.
 */
export const queueAnswer =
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
    // Whether the earlier entry is finished, and this is a new one. A saved text goes on while the user is still typing
    // it, and a refused text goes on too. A refused press is finished: the user has seen that it failed.
    const isOver =
      earlier?.status === 'saved' ? !isTyping : earlier?.status === 'refused' && !isTyped(earlier)
    const {status, sent, tried, replaces, isDelayed}: Partial<TaskEntry> = (!isOver && earlier) || {}
    const stored = valueIn(task, field)
    const seen = hasReadStored ? stored : (replaces ?? stored)
    // The task holds this value already, so there is nothing to send. After an earlier try this is not certain.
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
        isDelayed, // If the earlier entry waits, its correction waits too.
        sent,
        tried,
        replaces: seen,
      }),
    )
  }
