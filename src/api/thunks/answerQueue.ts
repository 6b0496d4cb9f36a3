import type {TaskItemPatch, WorkOrderTaskItem} from '@/api-types/workOrders'
import {IDLE_TIMEOUT_MS} from '@/platform/withIdleTimeout'
import {removeSignedOutEntries} from '@/store/signedOutEntries'
import {putTaskEntry, type TaskEntry} from '@/store/taskEntries'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'

import {describeUnsaved, fieldOf, valueIn} from '../rules/taskEntryRules'
import {changeEntry, findEntry} from './queueAnswer'
import {isSaving, saveAnswer, startBatch} from './saveAnswer'

/**
 * Sends what the user has entered for tasks. Each entry is one field of one task. It stays in the store until the
 * server has it, so nothing gets lost if the user closes the task, signs out or ends the app.
 */

/** Sends all entries that wait. A toast tells the user, who may be on any screen, which ones were refused. */
export const sendEntries = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const batch = startBatch(dispatch)
  const failures = new Map<string, {reason: string; entries: TaskEntry[]}>()
  const save = async ([key, entry]: [string, TaskEntry]) => {
    const reason = await dispatch(saveAnswer(key, batch))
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

type Press = {key: string; item?: WorkOrderTaskItem; patch: TaskItemPatch}

/** Sends refused presses again. They replace what the tasks hold now, because the user has seen it. */
export const retryPresses =
  (presses: Press[]): AppThunk =>
  dispatch => {
    for (const {key, item, patch} of presses) {
      const replaces = item && valueIn(item, fieldOf(patch))
      if (replaces)
        dispatch(changeEntry(key, {status: 'entered', isDelayed: true, reason: undefined, replaces}))
    }
    void dispatch(sendEntries())
  }

/** Takes up the entries that the user had not sent when the app ended or at the last sign-out, and sends them. */
export const resumeEntries =
  (userId: number): AppThunk =>
  (dispatch, getState) => {
    for (const [key, entry] of Object.entries(getState().signedOutEntries.byUser[userId])) {
      if (!entry?.patch) continue // It is damaged.
      if (findEntry(getState(), key)) continue // There is a newer entry.
      const patch = {...entry.patch} // A copy, which requests from before the sign-out don't take for their own.
      const delayed = {...entry, patch, status: 'entered', isDelayed: true, reason: undefined} as const
      dispatch(putTaskEntry(key, entry.status === 'refused' ? entry : delayed))
    }
    dispatch(removeSignedOutEntries(userId))
    void dispatch(sendEntries())
  }

const LOOKS_EVERY_MS = 100

/** Sends all entries. Resolves as soon as none for this work order is being sent, at the latest after a minute. */
export const flushAnswers =
  (workOrderId: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const end = Date.now() + IDLE_TIMEOUT_MS
    const isUnderWay = () => isSaving(getState(), workOrderId) && Date.now() < end
    const settle = async () => {
      void dispatch(sendEntries())
      while (isUnderWay()) await new Promise(resolve => setTimeout(resolve, LOOKS_EVERY_MS))
    }
    // Entries that are being sent now may fail, because the signal was lost. After that they are sent again.
    if (isUnderWay()) await settle()
    await settle()
  }
