import type {CompanyTaskList, TaskListTask, WorkOrderTaskItem} from '@/api-types/workOrders'

import {get, patch, post, raw, remove, resource, the} from '../request/resource'

const TASK_LIST = {only: ['name', 'description', 'maintenance_group_interval_ids', 'tasks']}
const TASK = {only: ['task_type_id', 'display_name', 'options', 'required']}
const OPTIONS = {only: ['options']}
const OPTION = {only: ['display_name']}
/** The fields that are sent with an answer. Others are left out, so a new type of answer must name its field here. */
const answer = (field: string) => ({only: [field, 'note', 'required']})

/** The requests for the task lists that a company puts on its work orders, and for the answers to their tasks. */
// prettier-ignore
export const {endpoints: TaskListEndpoints, publishers: TaskListPublishers} = resource({
  create: post('/task-lists', 201, 'taskList', the<CompanyTaskList>, TASK_LIST),
  fetch: get('/task-lists/{taskListId}', 200, 'taskList', the<CompanyTaskList>),
  fetchAll: get('/task-lists{q}', 200, 'taskLists', the<CompanyTaskList[]>),
  update: patch('/task-lists/{taskListId}', 200, 'taskList', the<CompanyTaskList>, TASK_LIST),
  deleteTaskList: remove('/task-lists/{taskListId}', 200, 'taskListDeleted', raw<unknown>),

  createTask: post('/task-lists/{taskListId}/tasks', 201, 'task', the<TaskListTask>, TASK),
  updateTask: patch('/tasks/{taskId}', 200, 'task', the<TaskListTask>, TASK),
  deleteTask: remove('/tasks/{taskId}', 200, 'taskDeleted', raw<unknown>),
  createOptions: post('/tasks/{taskId}/options', 201, 'options', raw<unknown>, OPTIONS),
  updateOption: patch('/task-select-options/{optionId}', 200, 'option', the<unknown>, OPTION),
  deleteOption: remove('/task-select-options/{optionId}', 204, 'deleted', raw<unknown>),

  updateCheckboxItem: patch('/work-order-checklist-items/{itemId}', 200, 'checkboxItem', the<WorkOrderTaskItem>, answer('completed')),
  updateStateItem: patch('/work-order-state-items/{itemId}', 200, 'stateItem', the<WorkOrderTaskItem>, answer('work_order_state_item_type_id')),
  updateTextItem: patch('/work-order-text-items/{itemId}', 200, 'textItem', the<WorkOrderTaskItem>, answer('text')),
  updateSingleSelectItem: patch('/work-order-single-select-items/{itemId}', 200, 'singleSelectItem', the<WorkOrderTaskItem>, answer('selection_id')),
})
