import type {CompanyTaskList, TaskListTask, WorkOrderTaskItem} from '@/api-types/workOrders'

import {get, patch, post, optional, remove, resource, required} from '../request/resource'

const TASK_LIST = {only: ['name', 'description', 'maintenance_group_interval_ids', 'tasks']}
const TASK = {only: ['task_type_id', 'display_name', 'options', 'required']}
const OPTIONS = {only: ['options']}
const OPTION = {only: ['display_name']}
/** The fields that are sent with an answer. Others are left out, so a new type of answer must name its field here. */
const answer = (field: string) => ({only: [field, 'note', 'required']})

/** The requests for the task lists that a company puts on its work orders, and for the answers to their tasks. */
// prettier-ignore
export const {endpoints: TaskListEndpoints, publishers: TaskListPublishers} = resource({
  create: post('/task-lists', 201, 'taskList', required<CompanyTaskList>, TASK_LIST),
  fetch: get('/task-lists/{taskListId}', 200, 'taskList', required<CompanyTaskList>),
  fetchAll: get('/task-lists{q}', 200, 'taskLists', required<CompanyTaskList[]>),
  update: patch('/task-lists/{taskListId}', 200, 'taskList', required<CompanyTaskList>, TASK_LIST),
  deleteTaskList: remove('/task-lists/{taskListId}', 200, 'taskListDeleted', optional<unknown>),

  createTask: post('/task-lists/{taskListId}/tasks', 201, 'task', required<TaskListTask>, TASK),
  updateTask: patch('/tasks/{taskId}', 200, 'task', required<TaskListTask>, TASK),
  deleteTask: remove('/tasks/{taskId}', 200, 'taskDeleted', optional<unknown>),
  createOptions: post('/tasks/{taskId}/options', 201, 'options', optional<unknown>, OPTIONS),
  updateOption: patch('/task-select-options/{optionId}', 200, 'option', required<unknown>, OPTION),
  deleteOption: remove('/task-select-options/{optionId}', 204, 'deleted', optional<unknown>),

  updateCheckboxItem: patch('/work-order-checklist-items/{itemId}', 200, 'checkboxItem', required<WorkOrderTaskItem>, answer('completed')),
  updateStateItem: patch('/work-order-state-items/{itemId}', 200, 'stateItem', required<WorkOrderTaskItem>, answer('work_order_state_item_type_id')),
  updateTextItem: patch('/work-order-text-items/{itemId}', 200, 'textItem', required<WorkOrderTaskItem>, answer('text')),
  updateSingleSelectItem: patch('/work-order-single-select-items/{itemId}', 200, 'singleSelectItem', required<WorkOrderTaskItem>, answer('selection_id')),
})
