import {expectRecord} from '@/api/expectRecord'
import {ApiError, refusalOf, refuse} from '@/api/fetchAndValidate'
import {FORBIDDEN} from '@/api/FetchWrapper'
import {isRefusal} from '@/api/isRefusal'
import {sendOrFind} from '@/api/sendOnce'
import {SOON_MS} from '@/api/soon'
import {TaskListEndpoints} from '@/api/taskLists'
import {keepChange, loadWorkOrder, refetch} from '@/api/thunks/workOrders'
import {TASK_TYPE_ID} from '@/api-types/ids'
import type {TaskItemPatch, WorkOrder, WorkOrderTaskItem} from '@/api-types/workOrders'
import {SIGN_IN_ENDED} from '@/identity/errors'
import {SilenceError} from '@/platform/giveUpOnSilence'
import {logError} from '@/platform/logError'
import {takeTurns} from '@/platform/takeTurns'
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
import type {AppDispatch, AppThunk} from '@/store/thunks'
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
  valueIn,
} from '../taskEntryRules'

/**
 * What the user enters for tasks, on its way to the server. Each entry is one field of one task, and lives in the store
 * until the server has it: closing a task loses nothing, and neither does a sign-out or the end of the app.
 */

const findEntry = ({taskEntries}: StoreState, key: string): TaskEntry | undefined => taskEntries.byKey[key]

/** Those of a work order in one of these states. */
const entriesIn = ({taskEntries}: StoreState, workOrderId: number, ...states: TaskEntry['status'][]) =>
  Object.entries(taskEntries.byKey).filter(
    ([, entry]) => entry.workOrderId === workOrderId && states.includes(entry.status),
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
    // A text goes on while its writer is at it, and after a refusal. Of a press, the user has seen what came of it.
    const isOver =
      earlier?.status === 'saved' ? !isTyping : earlier?.status === 'refused' && !isTyped(earlier)
    const {status, sending, tried, replaces}: Partial<TaskEntry> = (!isOver && earlier) || {}
    // Of a value that was sent, the task as it is stored doesn't tell whether the server has it.
    if (!sending && !tried && isSame(patch, task)) {
      dispatch(removeTaskEntry(key))
      return
    }
    const {id, task_type_id} = task
    const stored = valueIn(task, field)
    dispatch(
      putTaskEntry(key, {
        workOrderId,
        task: {id, task_type_id},
        patch,
        status: status === 'saving' ? 'saving' : 'entered',
        sending,
        tried,
        replaces: hasReadStored ? stored : (replaces ?? stored),
      }),
    )
  }

/** What answers have in common that go out together: after a while without a signal there may be dozens. */
function startRound(dispatch: AppDispatch) {
  const looks: Record<number, Promise<WorkOrder>> = {}
  const takeTurn = takeTurns(3)
  let isSilent = false
  return {
    /** Loads a work order before anything of it is replaced, once for all. */
    look: (workOrderId: number) => (looks[workOrderId] ??= dispatch(loadWorkOrder(workOrderId))),
    /** On a bad line, many at once would wait until each is given up. When one is, so are those behind it. */
    inTurn: <Result>(work: () => Promise<Result>) =>
      takeTurn(async () => {
        if (isSilent) throw new SilenceError()
        try {
          return await work()
        } catch (error) {
          isSilent ||= error instanceof SilenceError
          throw error
        }
      }),
  }
}

type Round = ReturnType<typeof startRound>

/**
 * Sends an entry, one value at a time: a newer one waits for its turn, so that none overtakes it. Resolves with the
 * reason if its user has to do something about it.
 */
export const saveAnswer =
  (key: string, round?: Round): AppThunk<Promise<string | undefined>> =>
  async (dispatch, getState) => {
    const entry = findEntry(getState(), key)
    if (entry?.status === 'saving') dispatch(change(key, {isDue: !isSame(entry.patch, entry.sending)}))
    if (entry?.status !== 'entered') return

    const {workOrderId, task, patch} = entry
    dispatch(change(key, {status: 'saving', sending: patch, isDue: false}))
    // A phone may think that it has a signal, and then waits for minutes.
    const slow = setTimeout(() => dispatch(change(key, {reason: KEEPS_TRYING})), SOON_MS)
    let outcome: Partial<TaskEntry> = {status: 'confirmed', reason: undefined}
    try {
      await dispatch(send(key, entry, round ?? startRound(dispatch)))
    } catch (error) {
      logError('saveAnswer', {error, context: {workOrderId, task}})
      outcome = judge(error)
    }
    clearTimeout(slow)

    const latest = findEntry(getState(), key)
    if (latest?.isDue) {
      dispatch(change(key, {status: 'entered', sending: undefined}))
      return dispatch(saveAnswer(key))
    }
    const {status, reason} = outcome
    // Whoever has just pressed is told at once, and presses again.
    if (status === 'refused' && !isTyped(entry) && !isDelayed(entry)) dispatch(removeTaskEntry(key))
    else if (latest && isSame(patch, latest.patch)) dispatch(change(key, {...outcome, sending: undefined}))
    else dispatch(change(key, {status: 'entered', sending: undefined}))

    if (latest) void dispatch(showConfirmed(workOrderId))
    else refetch(dispatch, workOrderId, true) // It was discarded too late.
    return reason === KEEPS_TRYING || reason === entry.reason ? undefined : reason
  }

const REFUSED = 'The server has refused it.'
export const OVERTAKEN = 'It has been changed meanwhile. Trying again replaces that.'

/** What becomes of an entry that was not saved. As long as nobody has refused it, it is sent again. */
function judge(error: unknown): Partial<TaskEntry> {
  const {status} = error as Partial<ApiError>
  const reason = refusalOf(error)
  // A token that is not taken says nothing of the answer.
  if (!isRefusal(error) || status === 401)
    return {status: 'entered', reason: reason === SIGN_IN_ENDED ? reason : KEEPS_TRYING}
  return {status: 'refused', reason: reason ?? (status === 403 ? FORBIDDEN : REFUSED), tried: undefined}
}

const UPDATES = {
  [TASK_TYPE_ID.Boolean]: TaskListEndpoints.updateCheckboxItem,
  [TASK_TYPE_ID.State]: TaskListEndpoints.updateStateItem,
  [TASK_TYPE_ID.TextInput]: TaskListEndpoints.updateTextItem,
  [TASK_TYPE_ID.SingleSelect]: TaskListEndpoints.updateSingleSelectItem,
}

/** Resolves once the server has it. */
const send =
  (key: string, entry: TaskEntry, {look, inTurn}: Round): AppThunk<Promise<unknown>> =>
  async dispatch => {
    const {workOrderId, task, patch, tried = []} = entry
    const isThere = (item?: WorkOrderTaskItem) => item !== undefined && isStored(patch, item)
    // A press goes out at once. What was written or has waited might replace what a colleague has entered since.
    if (isTyped(entry) || isDelayed(entry)) {
      const item = findTask(await look(workOrderId), task)
      if (isThere(item)) return
      if (item && isOvertaken(entry, item)) refuse(OVERTAKEN)
    }
    return inTurn(() => {
      dispatch(change(key, {tried: [...tried.filter(one => !isSame(one, patch)), patch]}))
      const update = () => expectRecord<object>(UPDATES[task.task_type_id](task.id, patch))
      // Of a late one, the next try finds out whether only the answer was lost.
      if (isDelayed(entry)) return update()
      const find = async () =>
        isThere(findTask(await dispatch(loadWorkOrder(workOrderId)), task)) || undefined
      return sendOrFind<unknown>({send: update, find})
    })
  }

/** Loads a work order after the last of those that were on their way, and shows what has become of them. */
const showConfirmed =
  (workOrderId: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const confirmed = entriesIn(getState(), workOrderId, 'confirmed')
    if (confirmed.length === 0 || entriesIn(getState(), workOrderId, 'saving').length > 0) return
    const workOrder = await dispatch(loadWorkOrder(workOrderId)).catch(() => undefined)
    const userId = getState().auth.user.user_id
    for (const [key, entry] of confirmed) {
      if (findEntry(getState(), key) !== entry) continue // Its user has gone on.
      const {task, patch} = entry
      const item = workOrder && findTask(workOrder, task)
      if (!workOrder) dispatch(showAnswer(workOrderId, task, patch))
      // The server has only said so, or doesn't know it everywhere yet.
      if (item && !isStored(patch, item) && !isOvertaken(entry, item)) {
        dispatch(change(key, {status: 'entered', reason: KEEPS_TRYING}))
        continue
      }
      // Servers may write a text down in another way.
      const seen = item && item.user?.user_id === userId ? valueIn(item, fieldOf(patch)) : patch
      dispatch(change(key, {status: 'saved', tried: undefined, replaces: seen}))
    }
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

/** Sends whatever waits. Its user may be on any screen, and hears there of what is refused. */
export const sendEntries = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const round = startRound(dispatch)
  const failures = new Map<string, {reason: string; entries: TaskEntry[]}>()
  const save = async ([key, entry]: [string, TaskEntry]) => {
    const reason = await dispatch(saveAnswer(key, round))
    if (!reason) return
    const group = `${entry.workOrderId} ${reason}`
    failures.set(group, {reason, entries: [...(failures.get(group)?.entries ?? []), entry]})
  }
  await Promise.all(Object.entries(getState().taskEntries.byKey).map(save))
  const {byId} = getState().workOrders
  const texts = [...failures.values()].map(({entries, reason}) =>
    describeUnsaved(entries, reason, byId[entries[0].workOrderId]),
  )
  if (texts.length > 0) dispatch(displayToast(texts.join('\n'), 'error'))
}

/** Sends refused presses again, in place of what the server holds by now. */
export const retryPresses =
  (presses: {item?: WorkOrderTaskItem; workOrderId: number; patch: TaskItemPatch}[]): AppThunk =>
  dispatch => {
    for (const {item, workOrderId, patch} of presses)
      if (item) dispatch(enterAnswer(workOrderId, item, patch))
    void dispatch(sendEntries())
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
    const isUnderWay = () => entriesIn(getState(), workOrderId, 'saving', 'confirmed').length > 0
    const settle = async () => {
      void dispatch(sendEntries())
      while (isUnderWay()) await new Promise(resolve => setTimeout(resolve, LOOKS_EVERY_MS))
    }
    // What is on its way already may have met the end of a signal that has come back since.
    if (isUnderWay()) await settle()
    await settle()
  }
