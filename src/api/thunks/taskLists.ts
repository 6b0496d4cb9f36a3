import {TASK_TYPE_ID} from '@/api-types/ids'
import type {CompanyTaskList, TaskItemPatch, WorkOrderTaskItem} from '@/api-types/workOrders'
import type {AppThunk} from '@/store/thunks'

import type {RequestStream} from '../stream'
import {TaskListPublishers} from '../taskLists'
import {describe, follow} from './follow'

/** The lists that the company puts on its work orders. */
export const fetchTaskLists = (): AppThunk<Promise<CompanyTaskList[]>> => dispatch =>
  follow(dispatch, TaskListPublishers.fetchAll(), {
    log: {label: 'TaskListJobs.fetchAll()'},
    success: 'taskLists',
    onSuccess: ({taskLists}) => taskLists,
  })

/** Each kind of task has its own request; the log calls the id by its own name. */
const UPDATES = {
  [TASK_TYPE_ID.Boolean]: {name: 'updateCheckboxItem', success: 'checkboxItem', id: 'taskListItemId'},
  [TASK_TYPE_ID.State]: {name: 'updateStateItem', success: 'stateItem', id: 'taskStateItemId'},
  [TASK_TYPE_ID.TextInput]: {name: 'updateTextItem', success: 'textItem', id: 'taskTextItemId'},
  [TASK_TYPE_ID.SingleSelect]: {
    name: 'updateSingleSelectItem',
    success: 'singleSelectItem',
    id: 'taskSingleSelectItemId',
  },
} as const

/** Saves an answer or a note. */
export const updateTaskItem =
  (task: Pick<WorkOrderTaskItem, 'id' | 'task_type_id'>, payload: TaskItemPatch): AppThunk<Promise<void>> =>
  dispatch => {
    const {name, success, id} = UPDATES[task.task_type_id]
    const stream: RequestStream<{name: string}> = TaskListPublishers[name](task.id, payload)
    return follow(dispatch, stream, {
      log: describe(`TaskListJobs.${name}`, `TaskListJobs.${name}`, {[id]: task.id, payload}),
      success,
      onSuccess: () => {},
    })
  }
