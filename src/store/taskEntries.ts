import type {TaskItemPatch, WorkOrderTaskItem} from '@/api-types/workOrders'

import {createSlice} from './createSlice'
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
   * entered → saving → confirmed (the work order is loaded again) → saved. When no answer comes, it is "entered" again.
   * What the server refuses waits for its user.
   */
  status: 'entered' | 'saving' | 'confirmed' | 'saved' | 'refused'
  /** The value that was sent last, or is about to be sent. The user may have entered another one since. */
  sent?: TaskItemPatch
  /** Another value is to be saved while this one is being sent. It goes out next. */
  isDue?: boolean
  /** It could not be sent at once. Before it goes out, somebody has to look what the task holds by now. */
  isDelayed?: boolean
  /** Why it was refused, or what its user has to do. */
  reason?: string
  /** What the task held when its user last saw it. */
  replaces?: TaskItemPatch
  /** All that was sent without an answer. The server may hold any of it. */
  tried?: TaskItemPatch[]
}

export const isTyped = ({patch}: Pick<TaskEntry, 'patch'>) => 'text' in patch || 'note' in patch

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
