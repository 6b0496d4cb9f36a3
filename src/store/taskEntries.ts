import type {TaskItemPatch, WorkOrderTaskItem} from '@/api-types/workOrders'

import {slice} from './slice'
import {withoutRow, type Table} from './tables'

/**
 * An answer or a note that the user has entered for a task. It stays here until the server has it, and `unsentEntries`
 * keeps it on the device: nothing gets lost without a signal.
 */
export type TaskEntry = {
  workOrderId: number
  task: Pick<WorkOrderTaskItem, 'id' | 'task_type_id'>
  patch: TaskItemPatch
  /**
   * entered → saving → confirmed (the work order is loaded again) → saved. If no answer comes, the status is "entered"
   * again. If the server refuses the entry, it is "refused" and waits for its user.
   */
  status: 'entered' | 'saving' | 'confirmed' | 'saved' | 'refused'
  /** The value that was sent last, or is about to be sent. The user may have entered another one since. */
  sent?: TaskItemPatch
  /** While `sent` is being sent, the user has entered another value. That value is sent next. */
  isDue?: boolean
  /** The entry could not be sent at once. Before it is sent, the app looks whether a colleague has changed the task. */
  isDelayed?: boolean
  /** Why the server has refused the entry, or what the user has to do. */
  reason?: string
  /** What the task held when its user last saw it. */
  replaces?: TaskItemPatch
  /** All values that were sent, but got no answer. The server may hold any of them. */
  tried?: TaskItemPatch[]
}

/** Whether the user has typed the entry, as a text or a note. All other answers are given by a press. */
export const isTyped = ({patch}: Pick<TaskEntry, 'patch'>) => 'text' in patch || 'note' in patch

const {on, reducer} = slice({byKey: {} as Table<TaskEntry>})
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
