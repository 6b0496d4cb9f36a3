import type {TaskItemPatch, WorkOrderTaskItem} from '@/api-types/workOrders'
import {SIGN_IN_ENDED} from '@/identity/errors'

import {createSlice} from './createSlice'
import {withoutRow, type Table} from './tables'

/** An answer or a note that the user has entered for a task. It stays here until the server has it. */
export type TaskEntry = {
  workOrderId: number
  task: Pick<WorkOrderTaskItem, 'id' | 'task_type_id'>
  patch: TaskItemPatch
  /** entered → saving → confirmed (stored, its reload is on its way) → saved; refused or lost: failed → entered. */
  status: 'entered' | 'saving' | 'confirmed' | 'saved' | 'failed'
  /** What is on its way while the user goes on. */
  sent?: TaskItemPatch
  /** To be sent once the way is free. */
  isDue?: boolean
  /** Why it was not saved. */
  reason?: string
  /** What the user has seen in its place. */
  replaces?: TaskItemPatch
  /** All that was sent of a press and its corrections: the server may hold any of it. */
  tried?: TaskItemPatch[]
}

export const isTyped = ({patch}: Pick<TaskEntry, 'patch'>) => 'text' in patch || 'note' in patch

export const NOT_SAVED = 'Not saved. Please try again.'

/** It has failed, though nobody has refused the entry itself. */
export const isWorthAnotherTry = ({reason}: TaskEntry) => reason === NOT_SAVED || reason === SIGN_IN_ENDED

/** Whether it waits for another try when it has failed. A refused press is over, a text may still be changed. */
export const isKept = (entry: TaskEntry) => isTyped(entry) || isWorthAnotherTry(entry)

const {on, reducer} = createSlice({byKey: {} as Table<TaskEntry>})
export const taskEntries = reducer

export const PUT_TASK_ENTRY = 'TASK ENTRIES / PUT'
export const putTaskEntry = on(
  PUT_TASK_ENTRY,
  (key: string, entry: TaskEntry) => ({key, entry}),
  ({byKey}, {key, entry}) => ({byKey: {...byKey, [key]: entry}}),
)

export const REMOVE_TASK_ENTRY = 'TASK ENTRIES / REMOVE'
export const removeTaskEntry = on(
  REMOVE_TASK_ENTRY,
  (key: string) => ({key}),
  ({byKey}, {key}) => ({byKey: withoutRow(byKey, key)}),
)
