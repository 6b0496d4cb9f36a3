import {expectRecord} from '@/api/expectRecord'
import {ApiError, refusalOf, refuse} from '@/api/fetchAndValidate'
import {FORBIDDEN} from '@/api/FetchWrapper'
import {isRefusal} from '@/api/isRefusal'
import {sendOrFind} from '@/api/sendOnce'
import {SOON_MS} from '@/api/soon'
import {TaskListEndpoints} from '@/api/taskLists'
import {TASK_TYPE_ID} from '@/api-types/ids'
import type {TaskItemPatch, WorkOrder, WorkOrderTaskItem} from '@/api-types/workOrders'
import {SIGN_IN_ENDED} from '@/identity/errors'
import {SilenceError} from '@/platform/giveUpOnSilence'
import {logError} from '@/platform/logError'
import {takeTurns} from '@/platform/takeTurns'
import type {StoreState} from '@/store/rootReducer'
import {isDelayed, isTyped, KEEPS_TRYING, type TaskEntry} from '@/store/taskEntries'
import type {AppDispatch, AppThunk} from '@/store/thunks'

import {findTask, isOvertaken, isSame, isStored, isTask} from '../taskEntryRules'
import {changeEntry, findEntry} from './enterAnswer'
import {keepChange, loadWorkOrder, refetch} from './workOrders'

export const isSaving = ({taskEntries}: StoreState, workOrderId: number) =>
  Object.values(taskEntries.byKey).some(
    entry => entry.workOrderId === workOrderId && entry.status === 'saving',
  )

/** What answers have in common that go out together: after a while without a signal there may be dozens. */
export function startRound(dispatch: AppDispatch) {
  const looks: Record<number, {begunAt: number; workOrder: Promise<WorkOrder>}> = {}
  const takeTurn = takeTurns(3)
  let isSilent = false
  return {
    /** A work order as it was a few seconds ago at most. */
    look(id: number) {
      if (!looks[id] || Date.now() - looks[id].begunAt > SOON_MS)
        looks[id] = {begunAt: Date.now(), workOrder: dispatch(loadWorkOrder(id))}
      return looks[id].workOrder
    },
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
    if (entry?.status === 'saving') dispatch(changeEntry(key, {isDue: !isSame(entry.patch, entry.sent)}))
    if (entry?.status !== 'entered') return

    const {workOrderId, task, patch} = entry
    dispatch(changeEntry(key, {status: 'saving', sent: patch, isDue: false}))
    /** Not after it was discarded, or its user has signed out, whatever was entered for the task since. */
    const isWanted = () => findEntry(getState(), key)?.sent === patch
    // A phone may think that it has a signal, and then waits for minutes.
    const slow = setTimeout(() => isWanted() && dispatch(changeEntry(key, {reason: KEEPS_TRYING})), SOON_MS)
    let outcome: Partial<TaskEntry> = {status: 'confirmed', reason: undefined, tried: undefined}
    try {
      await dispatch(send(key, entry, isWanted, round ?? startRound(dispatch)))
    } catch (error) {
      logError('saveAnswer', {error, context: {workOrderId, task}})
      outcome = judge(error)
    }
    clearTimeout(slow)
    if (!isWanted()) {
      // It may have got through all the same.
      refetch(dispatch, workOrderId, true)
      dispatch(sendAgain(key, patch))
      return
    }

    const {status, reason} = outcome
    if (status === 'confirmed') {
      dispatch(showAnswer(workOrderId, task, patch))
      dispatch(changeEntry(key, {replaces: patch, tried: undefined}))
    }
    const {patch: latest, isDue} = findEntry(getState(), key)!
    const isNext = isDue || !isSame(patch, latest)
    const stillWaits = status === 'entered' ? reason : undefined
    dispatch(changeEntry(key, isNext ? {status: 'entered', reason: stillWaits} : outcome))
    if (isDue) return dispatch(saveAnswer(key))
    if (status === 'confirmed') void dispatch(showSaved(key, entry))
    return reason === KEEPS_TRYING || reason === entry.reason ? undefined : reason
  }

/** An earlier value may have come after the one that was entered since. */
const sendAgain =
  (key: string, earlier: TaskItemPatch): AppThunk =>
  (dispatch, getState) => {
    const {status, tried = []}: Partial<TaskEntry> = findEntry(getState(), key) ?? {}
    const isUnderWay = status === 'saving'
    dispatch(
      changeEntry(key, {
        status: isUnderWay ? status : 'entered',
        isDue: isUnderWay,
        tried: [...tried, earlier],
      }),
    )
    if (!isUnderWay) void dispatch(saveAnswer(key))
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
  (
    key: string,
    entry: TaskEntry,
    isWanted: () => boolean,
    {look, inTurn}: Round,
  ): AppThunk<Promise<unknown>> =>
  dispatch =>
    inTurn(async () => {
      const {workOrderId, task, patch, tried = []} = entry
      const isThere = (item?: TaskItemPatch) => item !== undefined && isStored(patch, item)
      // A press goes out at once. What was written or has waited might replace what a colleague has entered since.
      if (isTyped(entry) || isDelayed(entry)) {
        const item = findTask(await look(workOrderId), task)
        if (isThere(item)) return
        if (item && isOvertaken(entry, item)) refuse(OVERTAKEN)
      }
      if (!isWanted()) return
      dispatch(changeEntry(key, {tried: [...tried.filter(one => !isSame(one, patch)), patch]}))
      await sendOrFind<unknown>({
        send: async () => {
          const item = await expectRecord<TaskItemPatch>(UPDATES[task.task_type_id](task.id, patch))
          if (!isThere(item)) throw new Error('The server has not confirmed the answer.')
          return item
        },
        find: async () => isThere(findTask(await dispatch(loadWorkOrder(workOrderId)), task)) || undefined,
      })
    })

/** Of those that go out together, the last one loads the work order for all. */
const showSaved =
  (key: string, {workOrderId, patch}: TaskEntry): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!isSaving(getState(), workOrderId)) await dispatch(loadWorkOrder(workOrderId)).catch(() => {})
    const latest = findEntry(getState(), key)
    if (latest?.patch === patch && latest.status === 'confirmed')
      dispatch(changeEntry(key, {status: 'saved'}))
  }

/** Writes an answer that the server has into the stored work order, until that is loaded anew. */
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
