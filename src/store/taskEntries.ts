import type {TaskItemPatch, WorkOrderTaskItem} from '@/api-types/workOrders'

import {createSlice} from './createSlice'
import {withoutRow, type Table} from './tables'

/** An answer or a note that the user has entered for a task. It stays here until the server has it. */
export type TaskEntry = {
  workOrderId: number
  task: Pick<WorkOrderTaskItem, 'id' | 'task_type_id'>
  patch: TaskItemPatch
  /**
   * entered → saving → confirmed (its reload is on its way) → saved. What could not get through is "entered" again, and what
   * the server refuses waits for its user.
   */
  status: 'entered' | 'saving' | 'confirmed' | 'saved' | 'refused'
  /** What was last on its way, if only as far as the look before it. Its user may be ahead of it. */
  sent?: TaskItemPatch
  /** The latest value is to be sent as soon as the one on its way has come to its end. */
  isDue?: boolean
  /** It could not get through yet. Before it replaces anything, somebody has to look what is there by now. */
  isDelayed?: boolean
  /** Why it was refused, or what its user has to do. */
  reason?: string
  /** What the user has seen in its place. */
  replaces?: TaskItemPatch
  /** What was sent and may have got through: the server may hold any of it. */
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
