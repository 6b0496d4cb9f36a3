import type {TaskItemPatch, WorkOrder, WorkOrderTaskItem, WorkOrderTaskList} from '@/api-types/workOrders'
import type {Table} from '@/store/tables'
import {isTyped, type TaskEntry} from '@/store/taskEntries'

import {getTaskKey, itemsOf} from './taskListRules'
import {getWorkOrderTitle} from './workOrderRules'

/** What is true of an answer, a text or a note that the user has entered for a task. */

export type TaskField = keyof TaskItemPatch

type Task = Pick<WorkOrderTaskItem, 'id' | 'task_type_id'>

export const getEntryKey = (task: Task, field: TaskField) => `${getTaskKey(task)}-${field}`

export const fieldOf = (patch: TaskItemPatch) => Object.keys(patch)[0] as TaskField

/** What a task holds, in the form of a change. */
export const valueIn = (task: WorkOrderTaskItem, field: TaskField): TaskItemPatch => ({
  [field]: (task as TaskItemPatch)[field] ?? null, // On the device, undefined would get lost.
})

/** Whatever is empty says the same: servers write null for an empty text, and 0 for no choice. */
export const isSame = (patch: TaskItemPatch, other: TaskItemPatch = {}) =>
  (patch[fieldOf(patch)] || null) === (other[fieldOf(patch)] || null)

const trim = (value: unknown) => (typeof value === 'string' ? value.trim() : value) || null

/** Whether the server has it, which may take the blanks around a text away. */
export const isStored = (patch: TaskItemPatch, item: TaskItemPatch) =>
  trim(patch[fieldOf(patch)]) === trim(item[fieldOf(patch)])

export const isTask = (task: Task) => (item: Task) => getTaskKey(item) === getTaskKey(task)

type Tasks = Pick<WorkOrder, 'id' | 'work_order_task_list_items'>

export const findTask = ({work_order_task_list_items}: Tasks, task: Task) =>
  itemsOf(work_order_task_list_items).find(isTask(task))

/** Whether a colleague has answered the task in the meantime. */
export const isOvertaken = ({replaces, patch, tried = []}: TaskEntry, item: WorkOrderTaskItem) =>
  ![replaces, patch, ...tried].some(answer => answer && isStored(answer, item))

/** A list with all that its user has entered, sent or not, but for what was refused. */
export function withEntries(list: WorkOrderTaskList, entries: TaskEntry[]): WorkOrderTaskList {
  const shown = entries.filter(({status}) => status !== 'saved' && status !== 'refused')
  const withEntry = (item: WorkOrderTaskItem, {patch}: TaskEntry) =>
    ({...item, ...patch}) as WorkOrderTaskItem
  const items = list.items.map(item => shown.filter(({task}) => isTask(task)(item)).reduce(withEntry, item))
  return {...list, items}
}

/** What the server doesn't have of all that was entered for a work order. Its task may have been removed meanwhile. */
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

/** Of entries for one work order that have failed for the same reason. Their user may be on any screen. */
export function describeUnsaved([entry, ...others]: TaskEntry[], reason: string, workOrder?: WorkOrder) {
  const title = getWorkOrderTitle(entry.workOrderId, workOrder?.work_order_type_id)
  if (others.length > 0) return `${others.length + 1} of your answers for ${title} were not saved. ${reason}`
  const name = workOrder && findTask(workOrder, entry.task)?.display_name
  const place = name ? `“${name}” of ${title}` : title
  return `Your ${isTyped(entry) ? 'text' : 'answer'} for ${place} was not saved. ${reason}`
}
