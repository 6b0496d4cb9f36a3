import type {FailedTask} from '@/api/rules/taskListRules'
import {SEVERITY_LEVEL_ID} from '@/api-types/ids'

export const SOFT_DOWN = String(SEVERITY_LEVEL_ID.softDown)
export const HARD_DOWN = String(SEVERITY_LEVEL_ID.hardDown)

export type NewInspectionItem = {description: string; severity_level_id: string}

export const EMPTY_ITEM: NewInspectionItem = {description: '', severity_level_id: SOFT_DOWN}

export type FailedInspectionItem = NewInspectionItem & {
  /** Identifies the item, because two items may have the same description. */
  key: number
  /** The id of the failed task. Items that the user has added have none. */
  id?: number
  /** False if the item is a failed task of the inspection. The user can't rename or remove such an item. */
  editable: boolean
}

export const toItems = (tasks: FailedTask[]): FailedInspectionItem[] =>
  tasks.map((task, key) => ({...task, key, severity_level_id: SOFT_DOWN, editable: false}))

export function haveSameTasks(items: FailedInspectionItem[], tasks: FailedTask[]) {
  const shown = items.filter(({editable}) => !editable).map(({id}) => id)
  return shown.length === tasks.length && tasks.every(({id}) => shown.includes(id))
}

/**
 * Updates the failed tasks in a list of items. They may have changed while the user was filling in the form. What the
 * user has chosen for a task stays.
 */
export const withTasks = (items: FailedInspectionItem[], tasks: FailedTask[]): FailedInspectionItem[] =>
  [
    ...toItems(tasks).map(item => items.find(({id}) => id === item.id) ?? item),
    ...items.filter(({editable}) => editable),
  ].map((item, key) => ({...item, key}))

export const withNewItem = (
  items: FailedInspectionItem[],
  item: NewInspectionItem,
): FailedInspectionItem[] => [
  ...items,
  {...item, key: Math.max(-1, ...items.map(({key}) => key)) + 1, editable: true},
]

export const withoutItem = (items: FailedInspectionItem[], key: number) =>
  items.filter(item => item.key !== key)

export const withItemChanged = (
  items: FailedInspectionItem[],
  key: number,
  changes: Partial<NewInspectionItem>,
) => items.map(item => (item.key === key ? {...item, ...changes} : item))

export const isHardDown = ({severity_level_id}: NewInspectionItem) => severity_level_id === HARD_DOWN

export const hasDescription = ({description}: NewInspectionItem) => description.trim() !== ''
