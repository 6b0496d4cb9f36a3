import {expectRecord} from '@/api/expectRecord'
import {refusalOf, refuse} from '@/api/fetchAndValidate'
import {isRefusal} from '@/api/isRefusal'
import {sendOrFind} from '@/api/sendOnce'
import {TaskListEndpoints} from '@/api/taskLists'
import {keepChange, loadWorkOrder} from '@/api/thunks/workOrders'
import {TASK_TYPE_ID} from '@/api-types/ids'
import type {TaskItemPatch, WorkOrder, WorkOrderTaskItem, WorkOrderTaskList} from '@/api-types/workOrders'
import {SIGN_IN_ENDED} from '@/identity/errors'
import {logError} from '@/platform/logError'
import {removeLeftBehind} from '@/store/leftBehind'
import {
  isDelayed,
  isTyped,
  KEEPS_TRYING,
  putTaskEntry,
  removeTaskEntry,
  type TaskEntry,
} from '@/store/taskEntries'
import type {Table} from '@/store/tables'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'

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

/**
 * Whether something else was entered since its user began. A press says all that it has to say, and goes out at once: only
 * a delayed one may be overtaken, also by its own user on another device.
 */
export const isOvertaken = (entry: TaskEntry, item: WorkOrderTaskItem, userId?: number) =>
  (!isTyped(entry) || !item.user || item.user.user_id !== userId) &&
  [entry.replaces, entry.patch, entry.sent, ...(entry.tried ?? [])].every(
    answer => !answer || !isStored(answer, item),
  )

const REFUSED = 'The server has refused it.'
export const OVERTAKEN = 'A colleague was faster. Trying again replaces their text.'

/** What becomes of an entry. As long as nobody has refused it, it is sent again. */
function judge(error: unknown): Partial<TaskEntry> {
  const reason = refusalOf(error)
  if (isRefusal(error) && reason !== SIGN_IN_ENDED)
    return {status: 'refused', reason: reason ?? REFUSED, sent: undefined}
  return {status: 'entered', reason: reason ?? KEEPS_TRYING}
}

/**
 * Sends what was entered, one value at a time: a newer one waits for its turn, so that none overtakes it. Resolves with
 * the reason if its user has to do something about it.
 */
export const saveAnswer =
  (key: string): AppThunk<Promise<string | undefined>> =>
  async (dispatch, getState) => {
    const change = (changes: Partial<TaskEntry>) => dispatch(changeEntry(key, changes))
    const entry: TaskEntry | undefined = getState().taskEntries.byKey[key]
    if (entry?.status === 'saving') change({isDue: !isSame(entry.patch, entry.sent)})
    if (entry?.status !== 'entered') return

    const {workOrderId, task, patch} = entry
    const tried = isTyped(entry) ? undefined : [...(entry.tried ?? []), patch]
    change({status: 'saving', sent: patch, tried, isDue: false})
    let outcome: Partial<TaskEntry> = {status: 'confirmed', reason: undefined}
    try {
      await dispatch(send(entry))
    } catch (error) {
      logError('saveAnswer', {error, context: {workOrderId, task}})
      outcome = judge(error)
    }

    const latest: TaskEntry | undefined = getState().taskEntries.byKey[key]
    if (!latest) return // It was discarded, or its user has signed out.
    if (latest.isDue) {
      change({status: 'entered'})
      return dispatch(saveAnswer(key))
    }
    const {status, reason} = outcome
    if (status === 'refused' && !isTyped(entry)) dispatch(removeTaskEntry(key))
    else change(isSame(patch, latest.patch) ? outcome : {status: 'entered'})
    if (status === 'confirmed') void dispatch(showSaved(entry))
    return reason === KEEPS_TRYING || reason === entry.reason ? undefined : reason
  }

const UPDATES = {
  [TASK_TYPE_ID.Boolean]: TaskListEndpoints.updateCheckboxItem,
  [TASK_TYPE_ID.State]: TaskListEndpoints.updateStateItem,
  [TASK_TYPE_ID.TextInput]: TaskListEndpoints.updateTextItem,
  [TASK_TYPE_ID.SingleSelect]: TaskListEndpoints.updateSingleSelectItem,
}

/** Resolves once the server has it. */
const send =
  (entry: TaskEntry): AppThunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    const {workOrderId, task, patch} = entry
    const look = async () => findTask(await dispatch(loadWorkOrder(workOrderId)), task)
    const isThere = (item?: WorkOrderTaskItem) => item !== undefined && isStored(patch, item)
    // Sent unseen, it might replace what a colleague has entered.
    if (isTyped(entry) || isDelayed(entry)) {
      const item = await look()
      if (isThere(item)) return
      const isLate = item ? isOvertaken(entry, item, getState().auth.user.user_id) : !isTyped(entry)
      // Of a late press there is nothing to tell: the screen shows the newer answer.
      if (isLate) refuse(isTyped(entry) ? OVERTAKEN : '')
    }
    return sendOrFind<unknown>({
      send: () => expectRecord(UPDATES[task.task_type_id](task.id, patch)),
      find: async () => isThere(await look()) || undefined,
    })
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

/** Sends whatever waits. Its user may be on any screen, and hears there of what is refused. */
export const sendEntries = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const save = async ([key, entry]: [string, TaskEntry]) => {
    const reason = await dispatch(saveAnswer(key))
    return reason && describeUnsaved(entry, reason, getState().workOrders.byId[entry.workOrderId])
  }
  // Of a work order that can't be loaded, they all say the same.
  const failures = new Set(await Promise.all(Object.entries(getState().taskEntries.byKey).map(save)))
  const text = [...failures].filter(Boolean).join('\n')
  if (text) dispatch(displayToast(text, 'error'))
}

/** Goes on with what its user left behind when the app ended or at a sign-out. */
export const takeUpEntries =
  (userId: number): AppThunk =>
  (dispatch, getState) => {
    for (const [key, entry] of Object.entries(getState().leftBehind.byUser[userId])) {
      const enteredSince: TaskEntry | undefined = getState().taskEntries.byKey[key]
      if (enteredSince) continue
      const delayed = {...entry, status: 'entered', reason: KEEPS_TRYING} as const
      dispatch(putTaskEntry(key, entry.status === 'refused' ? entry : delayed))
    }
    dispatch(removeLeftBehind(userId))
    void dispatch(sendEntries())
  }

function describeUnsaved(entry: TaskEntry, reason: string, workOrder?: WorkOrder) {
  const {workOrderId, task} = entry
  const name = workOrder && findTask(workOrder, task)?.display_name
  const place = `${name ? `“${name}” of ` : ''}Work Order ${workOrderId}`
  return `Your ${isTyped(entry) ? 'text' : 'answer'} for ${place} was not saved. ${reason}`
}

/** A list as its user has answered it, as far as nobody has refused that: without a signal it looks as with one. */
export function withEntries(list: WorkOrderTaskList, entries: TaskEntry[]): WorkOrderTaskList {
  const shown = entries.filter(({status}) => status !== 'saved' && status !== 'refused')
  const withEntry = (item: WorkOrderTaskItem, {patch}: TaskEntry) =>
    ({...item, ...patch}) as WorkOrderTaskItem
  const items = list.items.map(item => shown.filter(({task}) => isTask(task)(item)).reduce(withEntry, item))
  return {...list, items}
}

type Tasks = Pick<WorkOrder, 'id' | 'work_order_task_list_items'>

/** What the server doesn't have of all that was entered for a work order. Its task may have been removed meanwhile. */
export function getUnsaved(entries: Table<TaskEntry>, {id, work_order_task_list_items}: Tasks) {
  const tasks = itemsOf(work_order_task_list_items)
  const own = Object.entries(entries).flatMap(([key, entry]) =>
    entry.workOrderId === id ? [{...entry, key, item: tasks.find(isTask(entry.task))}] : [],
  )
  return {
    delayed: own.filter(isDelayed),
    refused: own.filter(
      ({status, item, patch}) => status === 'refused' && (item || patch.text || patch.note),
    ),
  }
}

const LOOKS_EVERY_MS = 100

/** Resolves once the server has taken or refused whatever was entered for the tasks of a work order. */
export const settleAnswers =
  (workOrderId: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    void dispatch(sendEntries())
    const isSaving = () =>
      Object.values(getState().taskEntries.byKey).some(
        entry => entry.workOrderId === workOrderId && entry.status === 'saving',
      )
    while (isSaving()) await new Promise(resolve => setTimeout(resolve, LOOKS_EVERY_MS))
  }
