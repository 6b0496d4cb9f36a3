import {STATE_TASK_TYPE_ID, TASK_TYPE_ID} from '@/api-types/ids'
import type {WorkOrderTaskItem} from '@/api-types/workOrders'

import {getTaskLook, shouldRequirePhoto} from './taskRules'

const {Pass, Fail, NA} = STATE_TASK_TYPE_ID
const judged = (work_order_state_item_type_id?: number) => ({
  task_type_id: TASK_TYPE_ID.State,
  work_order_state_item_type_id,
})

it.each<[string, object, icon: string, needsPhoto: boolean]>([
  ['is checked', {task_type_id: TASK_TYPE_ID.Boolean, completed: true}, 'check-circle', false],
  ['has only spaces as its text', {task_type_id: TASK_TYPE_ID.TextInput, text: ' \n'}, 'circle', false],
  ['has no state yet', judged(), 'circle', false],
  ['has passed', judged(Pass), 'check-circle', false],
  ['is not applicable', judged(NA), 'ban', false],
  ['has failed', judged(Fail), 'times-circle', true],
  ['has failed and has its photo', {...judged(Fail), photos: [{}]}, 'times-circle', false],
  ['has an unknown state', judged(9), 'circle', false],
])('shows the right icon and asks for a photo if needed: task that %s', (_, fields, icon, needsPhoto) => {
  const task = {photos: [], ...fields} as unknown as WorkOrderTaskItem
  expect(getTaskLook(task).name).toBe(icon)
  expect(shouldRequirePhoto({requirePhotoForFailedTask: true, task})).toBe(needsPhoto)
  expect(shouldRequirePhoto({task})).toBe(false)
})
