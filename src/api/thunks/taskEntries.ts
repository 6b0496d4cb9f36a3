import type {TaskItemPatch, WorkOrderTaskItem} from '@/api-types/workOrders'
import {LONGEST_SILENCE_MS} from '@/platform/giveUpOnSilence'
import {removeLeftBehind} from '@/store/leftBehind'
import {putTaskEntry, type TaskEntry} from '@/store/taskEntries'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'

import {describeUnsaved, fieldOf, valueIn} from '../rules/taskEntryRules'
import {changeEntry, findEntry} from './enterAnswer'
import {isSaving, saveAnswer, startRound} from './saveAnswer'

/**
 * All that the user has entered for tasks and the server doesn't have yet. Each entry is one field of one task, and lives in
 * the store until then: closing a task loses nothing, and neither does a sign-out or the end of the app.
 */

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

type Press = {key: string; item?: WorkOrderTaskItem; patch: TaskItemPatch}

/** Sends refused presses again, in place of what their user has seen there since. */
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

/** Goes on with what its user left behind when the app ended or at a sign-out. */
export const takeUpEntries =
  (userId: number): AppThunk =>
  (dispatch, getState) => {
    for (const [key, entry] of Object.entries(getState().leftBehind.byUser[userId])) {
      if (findEntry(getState(), key)) continue // It was entered since.
      const patch = {...entry.patch} // What was under way before the sign-out takes it for another one.
      const delayed = {...entry, patch, status: 'entered', isDelayed: true, reason: undefined} as const
      dispatch(putTaskEntry(key, entry.status === 'refused' ? entry : delayed))
    }
    dispatch(removeLeftBehind(userId))
    void dispatch(sendEntries())
  }

const LOOKS_EVERY_MS = 100

/** Resolves once the server has taken or refused whatever was entered for the tasks of a work order, or is silent. */
export const settleAnswers =
  (workOrderId: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const end = Date.now() + LONGEST_SILENCE_MS
    const isUnderWay = () => isSaving(getState(), workOrderId) && Date.now() < end
    const settle = async () => {
      void dispatch(sendEntries())
      while (isUnderWay()) await new Promise(resolve => setTimeout(resolve, LOOKS_EVERY_MS))
    }
    // What is on its way already may have met the end of a signal that has come back since.
    if (isUnderWay()) await settle()
    await settle()
  }
