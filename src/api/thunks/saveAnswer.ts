import {expectRecord} from '@/api/request/expectRecord'
import {ApiError, refusalOf, refuse} from '@/api/request/fetchAndValidate'
import {FORBIDDEN} from '@/api/request/FetchWrapper'
import {isRefusal} from '@/api/request/isRefusal'
import {sendOrFind} from '@/api/request/sendOnce'
import {SOON_MS} from '@/api/request/soon'
import {TaskListEndpoints} from '@/api/resources/taskLists'
import {TASK_TYPE_ID} from '@/api-types/ids'
import type {TaskItemPatch, WorkOrder, WorkOrderTaskItem} from '@/api-types/workOrders'
import {SessionOverError, SIGN_IN_ENDED} from '@/identity/errors'
import {SilenceError} from '@/platform/giveUpOnSilence'
import {logError} from '@/platform/logError'
import {takeTurns} from '@/platform/takeTurns'
import type {StoreState} from '@/store/rootReducer'
import {isTyped, type TaskEntry} from '@/store/taskEntries'
import type {AppDispatch, AppThunk} from '@/store/thunks'

import {fieldOf, findTask, isOvertaken, isSame, isStored, isTask, valueIn} from '../rules/taskEntryRules'
import {changeEntry, findEntry} from './enterAnswer'
import {keepChange, loadWorkOrder, mayHaveChanged} from './workOrders'

export const isSaving = ({taskEntries}: StoreState, workOrderId: number) =>
  Object.values(taskEntries.byKey).some(
    entry => entry.workOrderId === workOrderId && entry.status === 'saving',
  )

/** Shared by all answers that are sent together. After a while without a signal there may be dozens. */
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
    /** Sends three at a time. Once one gets no answer, those behind it are given up: each would wait a minute. */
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
    // A phone may think that it has a signal, and then waits for minutes.
    const slow = setTimeout(() => dispatch(changeEntry(key, {isDelayed: true})), SOON_MS)
    let outcome: Partial<TaskEntry>
    try {
      const stored = await dispatch(send(key, entry, round ?? startRound(dispatch)))
      dispatch(showAnswer(workOrderId, task, stored))
      outcome = {status: 'confirmed', isDelayed: false, reason: undefined, replaces: stored, tried: undefined}
    } catch (error) {
      logError('saveAnswer', {error, context: {workOrderId, task}})
      outcome = judge(error, entry)
    }
    clearTimeout(slow)

    const latest = findEntry(getState(), key)
    if (!latest) return // It was discarded, or its user has signed out.
    // What was entered since has its own way to go.
    const isLatest = isSame(patch, latest.patch) && !latest.isDue
    dispatch(changeEntry(key, isLatest ? outcome : {...outcome, status: 'entered'}))
    if (latest.isDue) return dispatch(saveAnswer(key))
    if (outcome.status === 'confirmed') void dispatch(showSaved(key, entry))
    return outcome.reason === entry.reason ? undefined : outcome.reason
  }

const REFUSED = 'The server did not accept this.'
const SIGN_IN_AGAIN = `${SIGN_IN_ENDED} Your answers will be kept.`
export const OVERTAKEN = 'A colleague has changed this. Trying again replaces theirs.'

/** What becomes of an entry that was not saved. As long as nobody has refused it, it is sent again. */
function judge(error: unknown, {tried}: TaskEntry): Partial<TaskEntry> {
  const {status} = error as Partial<ApiError>
  const reason = refusalOf(error)
  // A token that is not taken says nothing of the answer.
  if (!isRefusal(error) || status === 401)
    return {status: 'entered', isDelayed: true, reason: reason === SIGN_IN_ENDED ? SIGN_IN_AGAIN : undefined}
  const words = reason ?? (status === 403 ? FORBIDDEN : REFUSED)
  return {status: 'refused', isDelayed: false, reason: words, sent: undefined, tried}
}

const UPDATES = {
  [TASK_TYPE_ID.Boolean]: TaskListEndpoints.updateCheckboxItem,
  [TASK_TYPE_ID.State]: TaskListEndpoints.updateStateItem,
  [TASK_TYPE_ID.TextInput]: TaskListEndpoints.updateTextItem,
  [TASK_TYPE_ID.SingleSelect]: TaskListEndpoints.updateSingleSelectItem,
}

/** Resolves once the server has it, with what it holds then: it may write a text down in its own way. */
const send =
  (key: string, entry: TaskEntry, {look, inTurn}: Round): AppThunk<Promise<TaskItemPatch>> =>
  (dispatch, getState) =>
    inTurn(async () => {
      const {workOrderId, task, patch, tried = []} = entry
      const field = fieldOf(patch)
      const findStored = (workOrder: WorkOrder) => {
        const item = findTask(workOrder, task)
        return item && isStored(patch, item) ? valueIn(item, field) : undefined
      }
      // A press right after the last one goes out at once. Any other answer might replace what a colleague has entered since.
      if (isTyped(entry) || entry.isDelayed || mayHaveChanged(workOrderId)) {
        const workOrder = await look(workOrderId)
        const stored = findStored(workOrder)
        if (stored) return stored
        const item = findTask(workOrder, task)
        if (item && isOvertaken(entry, item)) refuse(OVERTAKEN)
      }
      // Its user may have signed out while it waited for its turn.
      if (findEntry(getState(), key)?.sent !== patch) throw new SessionOverError()

      dispatch(changeEntry(key, {tried: [...tried.filter(one => !isSame(one, patch)), patch]}))
      return sendOrFind({
        async send() {
          const item = await expectRecord<WorkOrderTaskItem>(UPDATES[task.task_type_id](task.id, patch))
          if (!(field in item)) throw new Error('The server has not said what it holds.')
          return valueIn(item, field)
        },
        find: async () => findStored(await dispatch(loadWorkOrder(workOrderId))),
      })
    })

/** Loads the work order again, once no other answer for it is being sent. */
const showSaved =
  (key: string, {workOrderId, patch}: TaskEntry): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!isSaving(getState(), workOrderId)) await dispatch(loadWorkOrder(workOrderId)).catch(() => {})
    const latest = findEntry(getState(), key)
    if (latest?.status === 'confirmed' && isSame(patch, latest.patch))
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
