import {getAllTaskListCounts, getTaskKey, isCompleted, type TaskKey} from '@/api/rules/taskListRules'
import {STATE_TASK_TYPE_ID, TASK_TYPE_ID} from '@/api-types/ids'
import type {TaskItemPatch, WorkOrderTaskItem, WorkOrderTaskList} from '@/api-types/workOrders'
import type {colors} from '@/ui-kit/colors'
import type {IconType} from '@/ui-kit/Icon'

/** Rules for the tasks of a work order. */

type Item = WorkOrderTaskItem

type PhotoRule = {requirePhotoForFailedTask?: boolean; task: Item}

/** Whether the task has failed, and the photo is missing that the company wants. */
export const shouldRequirePhoto = ({requirePhotoForFailedTask, task}: PhotoRule) =>
  isCompleted(task) && !isCompleted(task, requirePhotoForFailedTask)

/** Counts all tasks of a list, and those that are done, required or not. */
export const getTaskListCounts = (list: WorkOrderTaskList, failNeedsPhoto?: boolean) =>
  getAllTaskListCounts([list], false, failNeedsPhoto)

/** Returns the progress in whole percent. A list without tasks has 0%. */
export const getPercentage = ({completed, total}: {completed: number; total: number}) =>
  total === 0 ? 0 : Math.round((completed / total) * 100)

const holds = (key: TaskKey) => (item: Item) => getTaskKey(item) === key

/** Returns the task after this one: the next in its list, or the first of the next list that has tasks. */
export function getNextTask(lists: WorkOrderTaskList[], task: Item): Item | undefined {
  const isTask = holds(getTaskKey(task))
  const tasks = lists.flatMap(({items}) => items)
  const index = tasks.findIndex(isTask)
  return index < 0 ? undefined : tasks[index + 1]
}

export const findTaskList = (lists: WorkOrderTaskList[], key?: TaskKey) =>
  key && lists.find(({items}) => items.some(holds(key)))

/**
 * Whether the user goes on to the next task after this answer. After a fault, they stay, because
 * they have to look into it.
 */
export const isPositive = (patch: TaskItemPatch) =>
  patch.completed === true ||
  patch.work_order_state_item_type_id === STATE_TASK_TYPE_ID.Pass ||
  Boolean(patch.selection_id) ||
  Boolean(patch.text)

/** The icon that shows an answer. */
export type TaskLook = {name: string; color: keyof typeof colors; type: IconType}

const DONE: TaskLook = {name: 'check-circle', color: 'feedbackCvGreen500', type: 'solid'}
const OPEN: TaskLook = {name: 'circle', color: 'cvGray600', type: 'light'}

export const TASK_STATES: Record<STATE_TASK_TYPE_ID, {label: string; look: TaskLook}> = {
  [STATE_TASK_TYPE_ID.Pass]: {label: 'Pass', look: DONE},
  [STATE_TASK_TYPE_ID.Fail]: {
    label: 'Fail',
    look: {name: 'times-circle', color: 'feedbackCvRed500', type: 'solid'},
  },
  [STATE_TASK_TYPE_ID.NA]: {label: 'N/A', look: {name: 'ban', color: 'cvGray800', type: 'solid'}},
}

/** Returns the icon that shows how a task was answered. */
export function getTaskLook(item: Item) {
  if (!isCompleted(item)) return OPEN
  if (item.task_type_id !== TASK_TYPE_ID.State) return DONE
  return TASK_STATES[item.work_order_state_item_type_id!]?.look ?? OPEN
}
