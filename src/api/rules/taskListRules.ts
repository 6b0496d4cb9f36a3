import {SEVERITY_LEVEL_ID, STATE_TASK_TYPE_ID, TASK_TYPE_ID} from '@/api-types/ids'
import type {WorkOrderTaskItem, WorkOrderTaskList} from '@/api-types/workOrders'

/** What is true of the task lists of a work order or an inspection. */

/** Tells a task from all others: its `id` is unique within its kind only. */
export type TaskKey = `${number}-${number}`
export const getTaskKey = ({task_type_id, id}: Pick<WorkOrderTaskItem, 'task_type_id' | 'id'>): TaskKey =>
  `${task_type_id}-${id}`

const isFailed = (item: WorkOrderTaskItem) =>
  'work_order_state_item_type_id' in item && item.work_order_state_item_type_id === STATE_TASK_TYPE_ID.Fail

/** Some companies want a photo of whatever failed. */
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

/** A task that failed, as the completion of an inspection takes it. */
export type FailedTask = {id: number; description: string; severity_level_id: SEVERITY_LEVEL_ID}

export const getFormattedFailedItems = (lists?: WorkOrderTaskList[] | null): FailedTask[] =>
  itemsOf(lists)
    .filter(isFailed)
    .map(({id, display_name}) => ({
      id,
      description: display_name,
      severity_level_id: SEVERITY_LEVEL_ID.softDown,
    }))
