import {reasonIn} from '@/api/answers'
import {updateTaskItem} from '@/api/thunks/taskLists'
import {fetchWorkOrder, keepChange} from '@/api/thunks/workOrders'
import type {TaskItemPatch, WorkOrderTaskItem} from '@/api-types/workOrders'
import {putTaskEntry, removeTaskEntry, type TaskEntry} from '@/store/taskEntries'
import type {AppThunk} from '@/store/thunks'

import {getTaskKey} from './taskRules'

/**
 * What the user enters for tasks, on its way to the server. It outlives the fields it was entered in: closing a task
 * loses nothing.
 */

export type TaskField = keyof TaskItemPatch

type Task = Pick<WorkOrderTaskItem, 'id' | 'task_type_id'>

export const getEntryKey = (task: Task, field: TaskField) => `${getTaskKey(task)}-${field}`

const fieldOf = (patch: TaskItemPatch) => Object.keys(patch)[0] as TaskField

/** The server writes 0 for no choice, and takes null for it. */
const valueOf = (patch: TaskItemPatch, field: TaskField) =>
  field === 'selection_id' ? patch[field] || null : patch[field]

const isSame = (patch: TaskItemPatch, other: TaskItemPatch = {}) =>
  valueOf(patch, fieldOf(patch)) === valueOf(other, fieldOf(patch))

/** Keeps a change of one field, in place of an earlier one. Nothing is sent yet. */
export const enterAnswer =
  (workOrderId: number, task: WorkOrderTaskItem, patch: TaskItemPatch): AppThunk =>
  (dispatch, getState) => {
    const key = getEntryKey(task, fieldOf(patch))
    const earlier: TaskEntry | undefined = getState().taskEntries.byKey[key]
    // Of a value that was sent, the task as it is stored doesn't tell whether the server has it.
    const sent = earlier?.status === 'saved' ? undefined : earlier?.sent
    if (!sent && isSame(patch, task)) {
      dispatch(removeTaskEntry(key))
      return
    }
    const {id, task_type_id} = task
    const status = earlier?.status === 'saving' ? 'saving' : 'entered'
    dispatch(putTaskEntry(key, {workOrderId, task: {id, task_type_id}, patch, status, sent}))
  }

const toReason = (error: unknown) => reasonIn(error) ?? 'Not saved. Please try again.'

/**
 * Sends what was entered, one value at a time: a newer one waits for its turn, so that none overtakes it. Resolves
 * with the reason if it was not saved.
 */
export const saveAnswer =
  (key: string): AppThunk<Promise<string | undefined>> =>
  async (dispatch, getState) => {
    const change = (changes: Partial<TaskEntry>) => dispatch(changeEntry(key, changes))
    const entry: TaskEntry | undefined = getState().taskEntries.byKey[key]
    if (entry?.status === 'saving') change({isDue: !isSame(entry.patch, entry.sent)})
    if (entry?.status !== 'entered') return

    const {task, patch} = entry
    change({status: 'saving', sent: patch, isDue: false, reason: undefined})
    const reason = await dispatch(updateTaskItem(task, patch)).then(() => undefined, toReason)

    const latest: TaskEntry | undefined = getState().taskEntries.byKey[key]
    if (!latest) return // The user has signed out.
    if (latest.isDue) {
      change({status: 'entered'})
      return dispatch(saveAnswer(key))
    }
    const outcome = reason ? 'failed' : 'confirmed'
    change({status: isSame(patch, latest.patch) ? outcome : 'entered', reason})
    void dispatch(lookAtTask(key))
    return reason
  }

const changeEntry =
  (key: string, changes: Partial<TaskEntry>): AppThunk =>
  (dispatch, getState) =>
    dispatch(putTaskEntry(key, {...getState().taskEntries.byKey[key], ...changes}))

/** Loads the work order anew, after a failure too: only the answer may have been lost, on its way back. */
const lookAtTask =
  (key: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const read = () => getState().taskEntries.byKey[key]
    const {workOrderId, task, patch, status} = read()
    try {
      await dispatch(fetchWorkOrder(workOrderId, true))
    } catch {
      if (status === 'confirmed') dispatch(showAnswer(workOrderId, task, patch))
    }
    const latest: TaskEntry | undefined = read()
    if (latest?.patch !== patch || latest.status !== status) return
    const stored = getState()
      .workOrders.byId[workOrderId]?.work_order_task_list_items.flatMap(({items}) => items)
      .find(isTask(task))
    const isOnServer = status === 'confirmed' || (stored && isSame(patch, stored))
    if (isOnServer) dispatch(changeEntry(key, {status: 'saved', reason: undefined}))
  }

const isTask = (task: Task) => (item: Task) => getTaskKey(item) === getTaskKey(task)

/** Writes an answer that the server has into the stored work order. */
function showAnswer(workOrderId: number, task: Task, patch: TaskItemPatch) {
  const withAnswer = (item: WorkOrderTaskItem) =>
    isTask(task)(item) ? ({...item, ...patch} as WorkOrderTaskItem) : item
  return keepChange(workOrderId, ({work_order_task_list_items}) => ({
    work_order_task_list_items: work_order_task_list_items.map(list => ({
      ...list,
      items: list.items.map(withAnswer),
    })),
  }))
}

/** Sends at once what still waits for the user to go on, as when the app leaves the screen. */
export const saveAllAnswers = (): AppThunk => (dispatch, getState) => {
  for (const key in getState().taskEntries.byKey) void dispatch(saveAnswer(key))
}

const LOOKS_EVERY_MS = 100

/** Resolves once the server has taken or refused whatever was entered for the tasks of a work order. */
export const settleAnswers =
  (workOrderId: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    dispatch(saveAllAnswers())
    const isSaving = () =>
      Object.values(getState().taskEntries.byKey).some(
        entry => entry.workOrderId === workOrderId && entry.status === 'saving',
      )
    while (isSaving()) await new Promise(resolve => setTimeout(resolve, LOOKS_EVERY_MS))
  }
