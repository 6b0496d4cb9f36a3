import {reasonIn} from '@/api/answers'
import {refusalOf} from '@/api/fetchAndValidate'
import {isRefusal} from '@/api/isRefusal'
import {isReported} from '@/api/thunks/follow'
import {updateTaskItem} from '@/api/thunks/taskLists'
import {keepChange, loadWorkOrder} from '@/api/thunks/workOrders'
import type {TaskItemPatch, WorkOrder, WorkOrderTaskItem} from '@/api-types/workOrders'
import {removeLeftBehind} from '@/store/leftBehind'
import {
  isKept,
  isTyped,
  isWorthAnotherTry,
  NOT_SAVED,
  putTaskEntry,
  removeTaskEntry,
  type TaskEntry,
} from '@/store/taskEntries'
import type {AppThunk} from '@/store/thunks'
import {dismissError, displayToast} from '@/store/toast'

import {getTaskKey, itemsOf} from '../taskListRules'

/**
 * What the user enters for tasks, on its way to the server. It outlives the fields it was entered in: closing a task
 * loses nothing.
 */

export type TaskField = keyof TaskItemPatch

type Task = Pick<WorkOrderTaskItem, 'id' | 'task_type_id'>

export const getEntryKey = (task: Task, field: TaskField) => `${getTaskKey(task)}-${field}`

const fieldOf = (patch: TaskItemPatch) => Object.keys(patch)[0] as TaskField

/** Whatever is empty says the same: servers write null for an empty text, and 0 for no choice. */
const isSame = (patch: TaskItemPatch, other: TaskItemPatch = {}) =>
  (patch[fieldOf(patch)] || null) === (other[fieldOf(patch)] || null)

const trim = (value: unknown) => (typeof value === 'string' ? value.trim() : value) || null

/** Whether the server has it, which may take the blanks around a text away. */
export const isStored = (patch: TaskItemPatch, item: TaskItemPatch) =>
  trim(patch[fieldOf(patch)]) === trim(item[fieldOf(patch)])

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
    const earlier: TaskEntry | undefined = getState().taskEntries.byKey[key]
    const running = earlier?.status === 'saved' && !isTyping ? undefined : earlier
    // Of a value that was sent, the task as it is stored doesn't tell whether the server has it.
    const sent = running?.sent
    if (!sent && isSame(patch, task)) {
      dispatch(removeTaskEntry(key))
      return
    }
    const {id, task_type_id} = task
    const status = running?.status === 'saving' ? 'saving' : 'entered'
    const stored = {[field]: (task as TaskItemPatch)[field] ?? null} // On the device, undefined would get lost.
    const replaces = hasReadStored ? stored : (running?.replaces ?? stored)
    const tried = running?.tried
    dispatch(putTaskEntry(key, {workOrderId, task: {id, task_type_id}, patch, status, sent, replaces, tried}))
  }

/** Whether a colleague has written something since the user began to type. A press says all that it has to say. */
export const isOvertaken = (entry: TaskEntry, item: WorkOrderTaskItem, userId?: number) =>
  isTyped(entry) &&
  (!item.user || item.user.user_id !== userId) &&
  [entry.replaces, entry.patch, entry.sent].every(text => !text || !isStored(text, item))

/** A press that is sent again. Until then its user may have answered the task on another device, or a colleague. */
const isLatePress = (entry: TaskEntry) => !isTyped(entry) && isWorthAnotherTry(entry)

/** Of a late press: the task is gone, or was answered since. */
const isTooLate = ({patch, replaces, tried = []}: TaskEntry, item?: WorkOrderTaskItem) =>
  !item || isStored(patch, item) || ![replaces, ...tried].some(answer => answer && isStored(answer, item))

const REFUSED = 'The server has refused it.'
export const OVERTAKEN = 'A colleague was faster. Trying again replaces their text.'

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

    const {patch} = entry
    const tried = isTyped(entry) ? undefined : [...(entry.tried ?? []), patch]
    change({status: 'saving', sent: patch, tried, isDue: false, reason: undefined})
    const reason = await dispatch(send(entry))

    const latest: TaskEntry | undefined = getState().taskEntries.byKey[key]
    if (!latest) return // The user has signed out.
    if (latest.isDue) {
      change({status: 'entered'})
      return dispatch(saveAnswer(key))
    }
    if (isLatePress(entry) && reason === OVERTAKEN) {
      dispatch(removeTaskEntry(key))
      return
    }
    const outcome = reason ? 'failed' : 'confirmed'
    change({status: isSame(patch, latest.patch) ? outcome : 'entered', reason})
    if (!reason) void dispatch(showSaved(entry))
    return reason
  }

/** Resolves with the reason if the server doesn't have it afterwards. */
const send =
  (entry: TaskEntry): AppThunk<Promise<string | undefined>> =>
  async (dispatch, getState) => {
    const {workOrderId, task, patch} = entry
    if (isTyped(entry) || isLatePress(entry)) {
      try {
        const item = findTask(await dispatch(loadWorkOrder(workOrderId)), task)
        if (isLatePress(entry) && isTooLate(entry, item)) return OVERTAKEN
        if (item && isOvertaken(entry, item, getState().auth.user.user_id)) return OVERTAKEN
      } catch (error) {
        // Sent unseen, it might replace what a colleague has entered.
        return (isRefusal(error) && refusalOf(error)) || NOT_SAVED
      }
    }
    try {
      await dispatch(updateTaskItem(task, patch))
    } catch (error) {
      if (error) return reasonIn(error) ?? REFUSED
      // Only the answer may have been lost, on its way back.
      const workOrder = await dispatch(loadWorkOrder(workOrderId)).catch(isReported)
      const item = workOrder && findTask(workOrder, task)
      if (!item || !isStored(patch, item)) return NOT_SAVED
      dispatch(dismissError())
    }
  }

const changeEntry =
  (key: string, changes: Partial<TaskEntry>): AppThunk =>
  (dispatch, getState) =>
    dispatch(putTaskEntry(key, {...getState().taskEntries.byKey[key], ...changes}))

/** Loads the work order anew, with what the server has just confirmed. */
const showSaved =
  ({workOrderId, task, patch}: TaskEntry): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    try {
      await dispatch(loadWorkOrder(workOrderId))
    } catch {
      dispatch(showAnswer(workOrderId, task, patch))
    }
    const key = getEntryKey(task, fieldOf(patch))
    const latest: TaskEntry | undefined = getState().taskEntries.byKey[key]
    if (!latest) return
    // Until now the user had the text before it on the screen.
    dispatch(changeEntry(key, {replaces: patch}))
    if (latest.patch === patch && latest.status === 'confirmed') dispatch(changeEntry(key, {status: 'saved'}))
  }

const isTask = (task: Task) => (item: Task) => getTaskKey(item) === getTaskKey(task)

const findTask = ({work_order_task_list_items}: WorkOrder, task: Task) =>
  itemsOf(work_order_task_list_items).find(isTask(task))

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

/**
 * Sends again what could not get through, now that it may. Its user may be on any screen. `isGlance`: they have just looked
 * at another app, and need not hear again what they know.
 */
export const resendEntries =
  (isGlance = false): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const resend = async ([key, entry]: [string, TaskEntry]) => {
      dispatch(dismissError()) // of the last try
      dispatch(changeEntry(key, {status: 'entered'}))
      const reason = await dispatch(saveAnswer(key))
      if (!reason || (isGlance && reason === entry.reason)) return undefined
      return describeUnsaved(entry, reason, getState().workOrders.byId[entry.workOrderId])
    }
    const waiting = Object.entries(getState().taskEntries.byKey).filter(
      ([, entry]) => entry.status === 'failed' && isWorthAnotherTry(entry),
    )
    // Of a work order that can't be loaded, they all say the same.
    const failures = new Set(await Promise.all(waiting.map(resend)))
    failures.delete(undefined)
    if (failures.size > 0) dispatch(displayToast([...failures].join('\n'), 'error'))
  }

/** Goes on with what its user left behind when the app ended or at a sign-out. */
export const takeUpEntries =
  (userId: number): AppThunk =>
  (dispatch, getState) => {
    for (const [key, entry] of Object.entries(getState().leftBehind.byUser[userId])) {
      const enteredSince: TaskEntry | undefined = getState().taskEntries.byKey[key]
      if (enteredSince) continue
      // What was refused keeps its reason, and waits for its user.
      const reason = entry.status === 'failed' ? entry.reason : NOT_SAVED
      dispatch(putTaskEntry(key, {...entry, status: 'failed', reason}))
    }
    dispatch(removeLeftBehind(userId))
    void dispatch(resendEntries())
  }

function describeUnsaved(entry: TaskEntry, reason: string, workOrder?: WorkOrder) {
  const {workOrderId, task} = entry
  const name = workOrder && findTask(workOrder, task)?.display_name
  const place = `${name ? `“${name}” of ` : ''}Work Order ${workOrderId}`
  const what = isTyped(entry) ? 'text' : 'answer'
  return `Your ${what} for ${place} is not saved yet. ${reason === NOT_SAVED ? 'Open it to try again.' : reason}`
}

/** Sends at once what still waits for the user to go on, as when the app leaves the screen. */
export const saveAllAnswers = (): AppThunk => (dispatch, getState) => {
  for (const key in getState().taskEntries.byKey) void dispatch(saveAnswer(key))
}

/** Whether an answer was not saved, and the task, as it has been loaded since, doesn't have it either. */
export const isUnsaved = (entry: TaskEntry | undefined, task: WorkOrderTaskItem) =>
  entry?.status === 'failed' && !isStored(entry.patch, task)

/** The tasks with something of the user's that the server has not taken. */
export const getUnsavedTasks = (entries: TaskEntry[], {work_order_task_list_items}: WorkOrder) =>
  itemsOf(work_order_task_list_items).filter(item =>
    entries.some(entry => isKept(entry) && isTask(entry.task)(item) && isUnsaved(entry, item)),
  )

/** What the user has written for tasks that a work order doesn't have any more. */
export function getHomelessTexts(
  entries: TaskEntry[],
  {id, work_order_task_list_items}: Pick<WorkOrder, 'id' | 'work_order_task_list_items'>,
) {
  const tasks = itemsOf(work_order_task_list_items)
  return entries.filter(
    entry =>
      entry.workOrderId === id &&
      entry.status === 'failed' &&
      Boolean(entry.patch.text || entry.patch.note) &&
      !tasks.some(isTask(entry.task)),
  )
}

const LOOKS_EVERY_MS = 100

/** Resolves once the server has taken or refused whatever was entered for the tasks of a work order. */
export const settleAnswers =
  (workOrderId: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    void dispatch(resendEntries(true))
    dispatch(saveAllAnswers())
    const isSaving = () =>
      Object.values(getState().taskEntries.byKey).some(
        entry => entry.workOrderId === workOrderId && entry.status === 'saving',
      )
    while (isSaving()) await new Promise(resolve => setTimeout(resolve, LOOKS_EVERY_MS))
  }
