import {SEVERITY_LEVEL_ID, STATE_TASK_TYPE_ID} from '@/api-types/ids'
import type {WorkOrderTaskList} from '@/api-types/workOrders'

export const SOFT_DOWN = String(SEVERITY_LEVEL_ID.softDown)
export const HARD_DOWN = String(SEVERITY_LEVEL_ID.hardDown)

/** A task that failed, as the inspection hands it over. */
export type FailedTask = {id: number; description: string; severity_level_id: SEVERITY_LEVEL_ID}

export type NewInspectionItem = {description: string; severity_level_id: string}

export const EMPTY_ITEM: NewInspectionItem = {description: '', severity_level_id: SOFT_DOWN}

export type FailedInspectionItem = NewInspectionItem & {
  /** Tells items apart: two may have the same wording. */
  key: number
  /** Of the failed task. */
  id?: number
  /** What failed in the inspection itself can be neither reworded nor removed. */
  editable: boolean
}

export const getFormattedFailedItems = (lists?: WorkOrderTaskList[] | null): FailedTask[] =>
  (lists ?? [])
    .flatMap(({items}) => items ?? [])
    .filter(
      item =>
        'work_order_state_item_type_id' in item &&
        item.work_order_state_item_type_id === STATE_TASK_TYPE_ID.Fail,
    )
    .map(({id, display_name}) => ({
      id,
      description: display_name,
      severity_level_id: SEVERITY_LEVEL_ID.softDown,
    }))

export const toItems = (tasks: FailedTask[]): FailedInspectionItem[] =>
  tasks.map((task, key) => ({...task, key, severity_level_id: SOFT_DOWN, editable: false}))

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
