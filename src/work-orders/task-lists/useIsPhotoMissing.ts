import type {WorkOrderTaskItem} from '@/api-types/workOrders'
import {getPhotosOfTask} from '@/uploads/uploadRules'
import {useWorkOrderUploadsContext} from '@/uploads/WorkOrderUploadsProvider'

import {useTaskListsContext} from './TaskListsContext'
import {shouldRequirePhoto} from './taskRules'
import {useAnswer} from './useAnswer'

/**
 * Whether the user must still take a photo of the failed task. One that is on its way counts: otherwise users would take
 * it again.
 */
export function useIsPhotoMissing(task: WorkOrderTaskItem) {
  const {failNeedsPhoto} = useTaskListsContext()
  const {uploads} = useWorkOrderUploadsContext()
  const {value: state} = useAnswer(task, 'work_order_state_item_type_id')
  const answered = {...task, work_order_state_item_type_id: state} as WorkOrderTaskItem
  return (
    shouldRequirePhoto({requirePhotoForFailedTask: failNeedsPhoto, task: answered}) &&
    getPhotosOfTask(uploads, task).every(({isRefused}) => isRefused)
  )
}
