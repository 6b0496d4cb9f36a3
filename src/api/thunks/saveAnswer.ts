import {TASK_TYPE_ID} from '@/api-types/ids'
import type {TaskItemPatch, WorkOrder, WorkOrderTaskItem} from '@/api-types/workOrders'
import {SessionOverError, SIGN_IN_ENDED} from '@/identity/errors'
import {limitConcurrency} from '@/platform/limitConcurrency'
import {logError} from '@/platform/logError'
import {IdleTimeoutError} from '@/platform/withIdleTimeout'
import type {StoreState} from '@/store/rootReducer'
import {isTyped, type TaskEntry} from '@/store/taskEntries'
import type {AppDispatch, AppThunk} from '@/store/thunks'
import {FORBIDDEN} from '@/store/toast'

import {ApiError, isRefusal, refusalOf, refuse} from '../request/ApiError'
import {expectRecord} from '../request/send'
import {sendOrFind} from '../request/sendOnce'
import {SOON_MS} from '../request/withTimeout'
import {TaskListEndpoints} from '../resources/taskLists'
import {fieldOf, findTask, hasConflict, isSame, isStored, isTask, valueIn} from '../rules/taskEntryRules'
import {changeEntry, findEntry} from './queueAnswer'
import {patchStoredWorkOrder, loadWorkOrder, isWorkOrderStale} from './workOrders'

export const isSaving = ({taskEntries}: StoreState, workOrderId: number) =>
  Object.values(taskEntries.byKey).some(
    entry => entry.workOrderId === workOrderId && entry.status === 'saving',
  )

/** What all answers that are sent together share. After a while without a signal, there may be dozens of them. */
export function startBatch(dispatch: AppDispatch) {
  const cache: Record<number, {begunAt: number; workOrder: Promise<WorkOrder>}> = {}
  const takeTurn = limitConcurrency(3)
  let hasTimedOut = false
  return {
    /** Loads a work order, unless this has been done in the last five seconds. */
    loadCached(id: number) {
      if (!cache[id] || Date.now() - cache[id].begunAt > SOON_MS)
        cache[id] = {begunAt: Date.now(), workOrder: dispatch(loadWorkOrder(id))}
      return cache[id].workOrder
    },
    /**
     * Runs three requests at a time. If one gets no answer, the waiting ones fail at once: each would take a minute.
     */
    inTurn: <Result>(work: () => Promise<Result>) =>
      takeTurn(async () => {
        if (hasTimedOut) throw new IdleTimeoutError()
        try {
          return await work()
        } catch (error) {
          hasTimedOut ||= error instanceof IdleTimeoutError
          throw error
        }
      }),
  }
}

type Batch = ReturnType<typeof startBatch>

/**
 * Sends an entry. While one value is being sent, a newer one waits, so that the server gets them in the right order.
 * Resolves with the reason if the user has to do something about a failure.
 */
export const saveAnswer =
  (key: string, batch?: Batch): AppThunk<Promise<string | undefined>> =>
  async (dispatch, getState) => {
    const entry = findEntry(getState(), key)
    if (entry?.status === 'saving') dispatch(changeEntry(key, {isDue: !isSame(entry.patch, entry.sent)}))
    if (entry?.status !== 'entered') return

    const {workOrderId, task, patch} = entry
    dispatch(changeEntry(key, {status: 'saving', sent: patch, isDue: false}))
    // A phone may wait for minutes, because it believes that it has a signal.
    const slow = setTimeout(() => dispatch(changeEntry(key, {isDelayed: true})), SOON_MS)
    let outcome: Partial<TaskEntry>
    try {
      const stored = await dispatch(send(key, entry, batch ?? startBatch(dispatch)))
      dispatch(showAnswer(workOrderId, task, stored))
      outcome = {status: 'confirmed', isDelayed: false, reason: undefined, replaces: stored, tried: undefined}
    } catch (error) {
      logError('saveAnswer', {error, context: {workOrderId, task}})
      outcome = getFailureChanges(error, entry)
    }
    clearTimeout(slow)

    const latest = findEntry(getState(), key)
    if (!latest) return // It was discarded, or its user has signed out.
    // If the user has entered another value meanwhile, it still has to be sent.
    const isLatest = isSame(patch, latest.patch) && !latest.isDue
    dispatch(changeEntry(key, isLatest ? outcome : {...outcome, status: 'entered'}))
    if (latest.isDue) return dispatch(saveAnswer(key))
    if (outcome.status === 'confirmed') void dispatch(showSaved(key, entry))
    return outcome.reason === entry.reason ? undefined : outcome.reason
  }

const REFUSED = 'The server did not accept this.'
const SIGN_IN_AGAIN = `${SIGN_IN_ENDED} Your answers will be kept.`
export const CONFLICT = 'A colleague has changed this. Trying again replaces theirs.'

/** Returns how an entry changes after it could not be saved. Unless the server has refused it, it is sent again. */
function getFailureChanges(error: unknown, {tried}: TaskEntry): Partial<TaskEntry> {
  const {status} = error as Partial<ApiError>
  const reason = refusalOf(error)
  // With status 401, the server has refused the token, not the answer.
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

/** Sends the value of an entry. Resolves with what the server holds then: the server may change a text a little. */
const send =
  (key: string, entry: TaskEntry, {loadCached, inTurn}: Batch): AppThunk<Promise<TaskItemPatch>> =>
  (dispatch, getState) =>
    inTurn(async () => {
      const {workOrderId, task, patch, tried = []} = entry
      const field = fieldOf(patch)
      const findStored = (workOrder: WorkOrder) => {
        const item = findTask(workOrder, task)
        return item && isStored(patch, item) ? valueIn(item, field) : undefined
      }
      // A colleague may have changed the task since the user saw it. For a press, the stored work order tells this if it
      // was loaded a moment ago. For any other answer, it is loaded again.
      const isCurrent = !isTyped(entry) && !entry.isDelayed && !isWorkOrderStale(workOrderId)
      const workOrder: WorkOrder | undefined = isCurrent
        ? getState().workOrders.byId[workOrderId]
        : await loadCached(workOrderId)
      if (workOrder) {
        const stored = findStored(workOrder)
        if (stored) return stored
        const item = findTask(workOrder, task)
        if (item && hasConflict(entry, item)) refuse(CONFLICT)
      }
      // While the entry waited for its turn, its user may have signed out.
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

/** Marks an entry as saved. Loads the work order first, unless other answers for it are still being sent. */
const showSaved =
  (key: string, {workOrderId, patch}: TaskEntry): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!isSaving(getState(), workOrderId)) await dispatch(loadWorkOrder(workOrderId)).catch(() => {})
    const latest = findEntry(getState(), key)
    if (latest?.status === 'confirmed' && isSame(patch, latest.patch))
      dispatch(changeEntry(key, {status: 'saved'}))
  }

/** Writes a saved answer into the stored work order, which shows it until it is loaded again. */
function showAnswer(workOrderId: number, task: TaskEntry['task'], patch: TaskItemPatch) {
  const withAnswer = (item: WorkOrderTaskItem) =>
    isTask(task)(item) ? ({...item, ...patch} as WorkOrderTaskItem) : item
  return patchStoredWorkOrder(workOrderId, ({work_order_task_list_items}) => ({
    work_order_task_list_items: work_order_task_list_items.map(list => ({
      ...list,
      items: list.items.map(withAnswer),
    })),
  }))
}
