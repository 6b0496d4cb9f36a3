import type {TaskItemPatch, WorkOrder, WorkOrderTaskItem, WorkOrderTaskList} from '@/api-types/workOrders'
import type {Table} from '@/store/tables'
import {isTyped, type TaskEntry} from '@/store/taskEntries'

import {getTaskKey, itemsOf} from './taskListRules'
import {getWorkOrderTitle} from './workOrderRules'

/** Rules for the answers, texts and notes that users enter for tasks. */

export type TaskField = keyof TaskItemPatch

type Task = Pick<WorkOrderTaskItem, 'id' | 'task_type_id'>

export const getEntryKey = (task: Task, field: TaskField) => `${getTaskKey(task)}-${field}`

export const fieldOf = (patch: TaskItemPatch) => Object.keys(patch)[0] as TaskField

/** Returns what a field of a task holds, in the form of a change. */
export const valueIn = (task: WorkOrderTaskItem, field: TaskField): TaskItemPatch => ({
  [field]: (task as TaskItemPatch)[field] ?? null, // undefined would get lost on the device
})

/**
 * Whether two changes hold equal values. Empty values are all equal: servers write null for no text, 0 for no choice.
 */
export const isSame = (patch: TaskItemPatch, other: TaskItemPatch = {}) =>
  (patch[fieldOf(patch)] || null) === (other[fieldOf(patch)] || null)

const trim = (value: unknown) => (typeof value === 'string' ? value.trim() : value) || null

/** Whether a task on the server holds the value of a change. The server may have removed blanks around a text. */
export const isStored = (patch: TaskItemPatch, item: TaskItemPatch) =>
  trim(patch[fieldOf(patch)]) === trim(item[fieldOf(patch)])

export const isTask = (task: Task) => (item: Task) => getTaskKey(item) === getTaskKey(task)

type Tasks = Pick<WorkOrder, 'id' | 'work_order_task_list_items'>

export const findTask = ({work_order_task_list_items}: Tasks, task: Task) =>
  itemsOf(work_order_task_list_items).find(isTask(task))

/** Whether a colleague has changed the task since the user saw it. */
export const hasConflict = ({replaces, patch, tried = []}: TaskEntry, item: WorkOrderTaskItem) =>
  ![replaces, patch, ...tried].some(answer => answer && isStored(answer, item))

/** Returns a task list with what the user has entered for it, sent or not, but without refused entries. */
export function withEntries(list: WorkOrderTaskList, entries: TaskEntry[]): WorkOrderTaskList {
  const shown = entries.filter(({status}) => status !== 'saved' && status !== 'refused')
  const withEntry = (item: WorkOrderTaskItem, {patch}: TaskEntry) =>
    ({...item, ...patch}) as WorkOrderTaskItem
  const items = list.items.map(item => shown.filter(({task}) => isTask(task)(item)).reduce(withEntry, item))
  return {...list, items}
}

/** Returns the entries for a work order that are not saved. `item` is missing if the task was removed meanwhile. */
export function getUnsaved(entries: Table<TaskEntry>, workOrder: Tasks) {
  const own = Object.entries(entries).flatMap(([key, entry]) =>
    entry.workOrderId === workOrder.id ? [{...entry, key, item: findTask(workOrder, entry.task)}] : [],
  )
  const refused = own.filter(({status}) => status === 'refused')
  return {
    delayed: own.filter(({isDelayed}) => isDelayed),
    refusedPresses: refused.filter(entry => !isTyped(entry)),
    refusedTexts: refused.filter(({item, patch}) => isTyped({patch}) && (item || patch.text || patch.note)),
  }
}

/**
 * Returns the message about entries for one work order that failed for one reason. The user may be on any screen, so it
 * names the work order.
 */
export function describeUnsaved([entry, ...others]: TaskEntry[], reason: string, workOrder?: WorkOrder) {
  const title = getWorkOrderTitle(entry.workOrderId, workOrder?.work_order_type_id)
  if (others.length > 0) return `${others.length + 1} of your answers for ${title} were not saved. ${reason}`
  const name = workOrder && findTask(workOrder, entry.task)?.display_name
  const place = name ? `“${name}” of ${title}` : title
  return `Your ${isTyped(entry) ? 'text' : 'answer'} for ${place} was not saved. ${reason}`
}
