import {expectRecord} from '@/api/expectRecord'
import {ApiError, refusalOf, refuse} from '@/api/fetchAndValidate'
import {FORBIDDEN} from '@/api/FetchWrapper'
import {isRefusal} from '@/api/isRefusal'
import {sendOrFind} from '@/api/sendOnce'
import {TaskListEndpoints} from '@/api/taskLists'
import {keepChange, loadWorkOrder} from '@/api/thunks/workOrders'
import {TASK_TYPE_ID} from '@/api-types/ids'
import type {TaskItemPatch, WorkOrder, WorkOrderTaskItem} from '@/api-types/workOrders'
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
import type {StoreState} from '@/store/rootReducer'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'

import {
  describeUnsaved,
  fieldOf,
  findTask,
  getEntryKey,
  isOvertaken,
  isSame,
  isStored,
  isTask,
} from '../taskEntryRules'

/**
 * What the user enters for tasks, on its way to the server. Each entry is one field of one task, and lives in the store
 * until the server has it: closing a task loses nothing, and neither does a sign-out or the end of the app.
 */

const findEntry = ({taskEntries}: StoreState, key: string): TaskEntry | undefined => taskEntries.byKey[key]

const isSaving = ({taskEntries}: StoreState, workOrderId: number) =>
  Object.values(taskEntries.byKey).some(
    entry => entry.workOrderId === workOrderId && entry.status === 'saving',
  )

/** Of an entry that is still there: it may have been discarded, or its user has signed out. */
const change =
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
    const running = earlier?.status === 'saved' && !isTyping ? undefined : earlier
    const tried = running?.tried
    // Of a value that was sent, the task as it is stored doesn't tell whether the server has it.
    if (!tried && isSame(patch, task)) {
      dispatch(removeTaskEntry(key))
      return
    }
    const {id, task_type_id} = task
    const status = running?.status === 'saving' ? 'saving' : 'entered'
    const stored = {[field]: (task as TaskItemPatch)[field] ?? null} // On the device, undefined would get lost.
    const replaces = hasReadStored ? stored : (running?.replaces ?? stored)
    dispatch(putTaskEntry(key, {workOrderId, task: {id, task_type_id}, patch, status, replaces, tried}))
  }

/** Loads a work order before anything of it is replaced. */
type Look = (workOrderId: number) => Promise<WorkOrder>

/**
 * Sends an entry, one value at a time: a newer one waits for its turn, so that none overtakes it. Resolves with the
 * reason if its user has to do something about it.
 */
export const saveAnswer =
  (key: string, look?: Look): AppThunk<Promise<string | undefined>> =>
  async (dispatch, getState) => {
    const entry = findEntry(getState(), key)
    if (entry?.status === 'saving') dispatch(change(key, {isDue: !isSame(entry.patch, entry.tried?.at(-1))}))
    if (entry?.status !== 'entered') return

    const {workOrderId, task, patch} = entry
    // A press and its corrections may have got through or not. A text that got through is known by its writer.
    const tried = isTyped(entry) ? [patch] : [...(entry.tried ?? []), patch]
    dispatch(change(key, {status: 'saving', tried, isDue: false}))
    let outcome: Partial<TaskEntry> = {status: 'confirmed', reason: undefined}
    try {
      await dispatch(send(entry, look ?? (id => dispatch(loadWorkOrder(id)))))
    } catch (error) {
      logError('saveAnswer', {error, context: {workOrderId, task}})
      outcome = judge(error)
    }

    const latest = findEntry(getState(), key)
    if (latest?.isDue) {
      dispatch(change(key, {status: 'entered'}))
      return dispatch(saveAnswer(key))
    }
    const {status, reason} = outcome
    if (status === 'refused' && !isTyped(entry)) dispatch(removeTaskEntry(key))
    else dispatch(change(key, latest && isSame(patch, latest.patch) ? outcome : {status: 'entered'}))
    if (status === 'confirmed') void dispatch(showSaved(entry))
    return reason === KEEPS_TRYING || reason === entry.reason ? undefined : reason
  }

const REFUSED = 'The server has refused it.'
export const OVERTAKEN = 'A colleague was faster. Trying again replaces their text.'
const ANSWERED = 'The task has been answered since.'

/** What becomes of an entry that was not saved. As long as nobody has refused it, it is sent again. */
function judge(error: unknown): Partial<TaskEntry> {
  const reason = refusalOf(error)
  if (!isRefusal(error) || reason === SIGN_IN_ENDED)
    return {status: 'entered', reason: reason ?? KEEPS_TRYING}
  const isForbidden = error instanceof ApiError && error.status === 403
  return {status: 'refused', reason: reason ?? (isForbidden ? FORBIDDEN : REFUSED), tried: undefined}
}

const UPDATES = {
  [TASK_TYPE_ID.Boolean]: TaskListEndpoints.updateCheckboxItem,
  [TASK_TYPE_ID.State]: TaskListEndpoints.updateStateItem,
  [TASK_TYPE_ID.TextInput]: TaskListEndpoints.updateTextItem,
  [TASK_TYPE_ID.SingleSelect]: TaskListEndpoints.updateSingleSelectItem,
}

/** Resolves once the server has it. */
const send =
  (entry: TaskEntry, look: Look): AppThunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    const {workOrderId, task, patch} = entry
    const isThere = (item?: WorkOrderTaskItem) => item !== undefined && isStored(patch, item)
    // A press goes out at once. What was written or has waited might replace what a colleague has entered since.
    if (isTyped(entry) || isDelayed(entry)) {
      const item = findTask(await look(workOrderId), task)
      if (isThere(item)) return
      if (item && isOvertaken(entry, item, getState().auth.user.user_id))
        refuse(isTyped(entry) ? OVERTAKEN : ANSWERED)
    }
    return sendOrFind<unknown>({
      send: () => expectRecord(UPDATES[task.task_type_id](task.id, patch)),
      find: async () => isThere(findTask(await dispatch(loadWorkOrder(workOrderId)), task)) || undefined,
    })
  }

/** Shows what the server has just confirmed, also when nothing more can be loaded. */
const showSaved =
  ({workOrderId, task, patch}: TaskEntry): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    dispatch(showAnswer(workOrderId, task, patch))
    // Of answers that go out together, the last one loads the work order for all.
    if (!isSaving(getState(), workOrderId)) await dispatch(loadWorkOrder(workOrderId)).catch(() => {})
    const key = getEntryKey(task, fieldOf(patch))
    const latest = findEntry(getState(), key)
    // Until now the user had the text before it on the screen.
    dispatch(change(key, {replaces: patch}))
    if (latest?.patch === patch && latest.status === 'confirmed') dispatch(change(key, {status: 'saved'}))
  }

/** Writes an answer that the server has into the stored work order. */
function showAnswer(workOrderId: number, task: TaskEntry['task'], patch: TaskItemPatch) {
  const withAnswer = (item: WorkOrderTaskItem) =>
    isTask(task)(item) ? ({...item, ...patch} as WorkOrderTaskItem) : item
  return keepChange(workOrderId, ({work_order_task_list_items}) => ({
    work_order_task_list_items: work_order_task_list_items.map(list => ({
      ...list,
      items: list.items.map(withAnswer),
    })),
  }))
}

const MOST_TOLD = 3

/** Sends whatever waits. Its user may be on any screen, and hears there of what is refused. */
export const sendEntries = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const looks: Record<number, Promise<WorkOrder>> = {}
  // After a while without a signal there may be dozens for one work order.
  const lookOnce: Look = id => (looks[id] ??= dispatch(loadWorkOrder(id)))
  const save = async ([key, entry]: [string, TaskEntry]) => {
    const reason = await dispatch(saveAnswer(key, lookOnce))
    return reason ? [describeUnsaved(entry, reason, getState().workOrders.byId[entry.workOrderId])] : []
  }
  const failures = await Promise.all(Object.entries(getState().taskEntries.byKey).map(save))
  // Of a work order that can't be loaded, they all say the same.
  const texts = [...new Set(failures.flat())]
  const more = texts.splice(MOST_TOLD).length
  if (more > 0) texts.push(`${more} more were not saved.`)
  if (texts.length > 0) dispatch(displayToast(texts.join('\n'), 'error'))
}

/** Goes on with what its user left behind when the app ended or at a sign-out. */
export const takeUpEntries =
  (userId: number): AppThunk =>
  (dispatch, getState) => {
    for (const [key, entry] of Object.entries(getState().leftBehind.byUser[userId])) {
      if (findEntry(getState(), key)) continue // It was entered since.
      const delayed = {...entry, status: 'entered', reason: KEEPS_TRYING} as const
      dispatch(putTaskEntry(key, entry.status === 'refused' ? entry : delayed))
    }
    dispatch(removeLeftBehind(userId))
    void dispatch(sendEntries())
  }

const LOOKS_EVERY_MS = 100

/** Resolves once the server has taken or refused whatever was entered for the tasks of a work order. */
export const settleAnswers =
  (workOrderId: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    void dispatch(sendEntries())
    while (isSaving(getState(), workOrderId))
      await new Promise(resolve => setTimeout(resolve, LOOKS_EVERY_MS))
  }
