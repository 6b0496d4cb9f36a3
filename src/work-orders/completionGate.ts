import {getAllTaskListCounts} from '@/api/rules/taskListRules'
import type {WorkOrder} from '@/api-types/workOrders'

/** Tells the user what to do before a work order or an inspection can be completed. */
export const COMPLETION_OBSTACLES = {
  tasks: 'You must complete all required tasks before proceeding!',
  photo: 'You must complete all required tasks before proceeding! A photo is missing or still uploading.',
  note: 'You must have at least one note!',
  text: 'Some of your answers are not saved yet!',
}

export type CompletionObstacle = keyof typeof COMPLETION_OBSTACLES

type Checked = Partial<Pick<WorkOrder, 'work_order_task_list_items' | 'notes'>>

/**
 * Returns what keeps a work order or an inspection from being completed, or undefined. This is checked before the
 * completion opens, and again before it is sent. `failNeedsPhoto` is the company's preference
 * `require_photo_for_failed_tasks`.
 */
export function getCompletionObstacle(
  {work_order_task_list_items, notes}: Checked,
  failNeedsPhoto?: boolean,
): CompletionObstacle | undefined {
  const isLeft = (needsPhoto?: boolean) => {
    const {completed, total} = getAllTaskListCounts(work_order_task_list_items, true, needsPhoto)
    return completed < total
  }
  if (isLeft()) return 'tasks'
  if (isLeft(failNeedsPhoto)) return 'photo'
  if (!notes?.length) return 'note'
}
