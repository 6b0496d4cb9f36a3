import {SEVERITY_LEVEL_ID, STATE_TASK_TYPE_ID, TASK_TYPE_ID} from '@/api-types/ids'
import type {WorkOrderTaskItem, WorkOrderTaskList} from '@/api-types/workOrders'

/** Rules for the task lists of work orders and inspections. */

/** Identifies a task. Its `id` alone doesn't, because tasks of another type may have it too. */
export type TaskKey = `${number}-${number}`
export const getTaskKey = ({task_type_id, id}: Pick<WorkOrderTaskItem, 'task_type_id' | 'id'>): TaskKey =>
  `${task_type_id}-${id}`

const isFailed = (item: WorkOrderTaskItem) =>
  'work_order_state_item_type_id' in item && item.work_order_state_item_type_id === STATE_TASK_TYPE_ID.Fail

/** Whether a task is completed. `failNeedsPhoto`: the company wants a photo of each failed task. */
export function isCompleted(item: WorkOrderTaskItem, failNeedsPhoto = false) {
  switch (item.task_type_id) {
    case TASK_TYPE_ID.Boolean:
      return item.completed === true
    case TASK_TYPE_ID.State:
      return failNeedsPhoto && isFailed(item)
        ? item.photos.length > 0
        : Boolean(item.work_order_state_item_type_id)
    case TASK_TYPE_ID.TextInput:
      return Boolean(item.text?.trim())
    case TASK_TYPE_ID.SingleSelect:
      return Boolean(item.selection_id)
    default:
      return false
  }
}

export const itemsOf = (lists?: WorkOrderTaskList[] | null) => (lists ?? []).flatMap(({items}) => items ?? [])

export function getAllTaskListCounts(
  lists?: WorkOrderTaskList[] | null,
  requiredOnly = false,
  failNeedsPhoto = false,
) {
  const items = itemsOf(lists).filter(({required}) => required || !requiredOnly)
  return {
    completed: items.filter(item => isCompleted(item, failNeedsPhoto)).length,
    total: items.length,
  }
}

/** A failed task, as it is sent when an inspection is completed. */
export type FailedTask = {id: number; description: string; severity_level_id: SEVERITY_LEVEL_ID}

export const getFormattedFailedItems = (lists?: WorkOrderTaskList[] | null): FailedTask[] =>
  itemsOf(lists)
    .filter(isFailed)
    .map(({id, display_name}) => ({
      id,
      description: display_name,
      severity_level_id: SEVERITY_LEVEL_ID.softDown,
    }))
