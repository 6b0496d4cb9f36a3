import {get, patch, post, remove, resource} from '../request/resource'

const only = (...fields: string[]) => ({only: fields})
const GROUP = only('company_id', 'name', 'description', 'intervals')
const NAMES = only('name', 'description')
const INTERVAL = only(
  'maintenance_group_id',
  'name',
  'description',
  'trigger_from_due',
  'warn_from_due',
  'usage_interval',
  'time_interval',
)
const INTERVAL_CHANGES = only('name', 'description', 'delete', 'trigger_from_due', 'warn_from_due')
const TASK_LIST = only('maintenance_group_interval_id', 'task_list_id')

/** A maintenance group says after how much time or use its machines are due for which service. */
// prettier-ignore
export const {endpoints: MaintenanceGroupEndpoints} = resource({
  fetch: get('/maintenance-groups/{groupId}'),
  fetchAll: get('/users/{me}/maintenance-groups'),
  create: post('/maintenance-groups', 'default', 'created', undefined, GROUP),
  update: patch('/maintenance-groups/{groupId}', 'default', 'updated', undefined, NAMES),

  fetchInterval: get('/maintenance-group-intervals/{intervalId}'),
  addInterval: post('/maintenance-groups/{groupId}/maintenance-group-intervals', 'default', 'added', undefined, INTERVAL),
  updateInterval: patch('/maintenance-group-intervals/{intervalId}', 'default', 'updated', undefined, INTERVAL_CHANGES),
  deleteInterval: remove('/maintenance-group-intervals/{intervalId}'),

  attachTaskList: post('/maintenance-group-intervals-task-lists-xref', 'default', 'attached', undefined, TASK_LIST),
  removeTaskList: remove('/maintenance-group-intervals/{intervalId}/task-lists/{taskListId}'),
  fetchEquipmentClasses: get('/maintenance-groups/{groupId}/equipment-classes'),
  associateEquipmentClass: post('/maintenance-groups/{groupId}/relationship {equipment_class_id}'),
})
