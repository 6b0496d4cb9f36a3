import type {
  BillingType,
  CompanyTag,
  KnowledgeBaseEntry,
  SeverityLevel,
  UrgencyLevel,
  WorkOrder,
  WorkOrderStatusCount,
  WorkOrderStatus,
  WorkOrderUserAssignment as Assignment,
  WorkOrderFile as File,
  WorkOrderImage as Image,
  WorkOrderNote as Note,
  WorkOrderUserTime as UserTime,
} from '@/api-types/workOrders'

import {elseCause, get, patch, post, optional, remove, resource, required, type Id} from '../request/resource'
import {appendFileUrl} from '../rules/fileUrl'

const CREATE_FIELDS = [
  'asset_id',
  'billing_type_id',
  'branch_id',
  'closing_args',
  'company_tag_ids',
  'description',
  'due_date',
  'images',
  'notes',
  'originator_id',
  'originator_type_id',
  'scheduled_date',
  'severity_level_id',
  'tags',
  'urgency_level_id',
  'work_order_status_id',
  'work_order_type_id',
]

const UPDATE_FIELDS = [
  'archived_date',
  'asset_id',
  'billing_notes',
  'billing_type_id',
  'branch_id',
  'closing_args',
  'description',
  'due_date',
  'hours_at_service',
  'invoice_number',
  'mileage_at_service',
  'scheduled_date',
  'severity_level_id',
  'solution',
  'urgency_level_id',
  'work_order_status_id',
]

/** Adds the full address to each file of a work order. The server may send only a path. */
export function withFileUrls(workOrder: WorkOrder) {
  workOrder.work_order_files?.forEach(file => appendFileUrl(file, 'url'))
  return workOrder
}

const allWithFileUrls = (workOrders: WorkOrder[]) => workOrders.map(withFileUrls)

/** The server accepts only ASCII characters in file names. */
const toAscii = (name: string) => name.replace(/[^\0-\x7f]/g, '|')

function toForm(id: Id, files: {name: string}[]) {
  const body = new FormData()
  files.forEach(file => body.append('files', file as never, toAscii(file.name)))
  return {url: `/work-orders/${id}/file`, body, stringifyBody: false, defaultContent: false}
}

/** The requests for work orders and inspections, which are the same kind of record. */
// prettier-ignore
export const {endpoints: WorkOrderEndpoints, publishers: WorkOrderPublishers} = resource({
  fetchAll: get('/work-orders{q}', 200, 'workOrders', allWithFileUrls, elseCause),
  fetch: get('/work-orders/{id}', 200, 'workOrder', withFileUrls, elseCause),
  fetchFeed: get('/work-orders/{id}/feed', 200, 'feed', optional<unknown>, elseCause),
  create: post('/work-orders', 201, 'workOrder', required<WorkOrder>, {only: CREATE_FIELDS}),
  update: patch('/work-orders/{id}', 200, 'workOrder', required<WorkOrder>, {only: UPDATE_FIELDS}),
  updateStatus: patch('/work-orders/{id}/status {name}', 200, 'status', (_, [, name]) => name as string),

  addNote: post('/work-orders/{id}/notes', 201, 'note', required<Note>),
  fetchNote: get('/work-orders/{id}/notes/{noteId}{q}', 200, 'note', required<Note>),
  updateNote: patch('/work-orders/{id}/notes/{noteId}', 200, 'note', required<Note>),
  removeNote: remove('/work-orders/{id}/notes/{noteId}', 204, 'removed'),

  addImage: post('/work-orders/{id}/images', 201, 'image', required<Image>, {only: ['image_url', 'description']}),
  fetchImage: get('/work-orders/{id}/images/{imageId}{q}'),
  removeImage: remove('/work-orders/{id}/images/{imageId}', [200, 204], 'removed'),

  uploadFiles: post(toForm, 201, 'files', required<File[]>),
  uploadFileMetadata: post('/work-orders/{id}/file', 201, 'files', required<File[]>),
  deleteFile: remove('/work-order-files/{fileId}', [200, 204], 'file', optional<unknown>),

  addTag: post('/work-orders/{id}/tags', 201, 'tag', required<CompanyTag>),
  removeTag: remove('/work-orders/{id}/tags/{tagId}', 204, 'removed'),
  addTaskListsToWorkOrder: post('/work-orders/{id}/task-lists', 201, 'workOrder', required<WorkOrder>, {only: ['task_list_ids']}),

  addAssignment: post('/work-orders/{id}/assignments', 201, 'assignment', required<Assignment>),
  fetchAssignments: get('/work-orders/{id}/assignments{q}'),
  updateAssignment: patch('/work-orders/{id}/assignments/{assignmentId}', 200, 'assignment', required<Assignment>),
  fetchUserAssignments: get('/users/{userId}/work-order-user-assignments{q}', 200, 'userAssignments', required<Assignment[]>),

  addUserTime: post('/work-order-user-times', 201, 'userTime', required<UserTime>),
  fetchUserTimeEntry: get('/work-order-user-times/{timeId}{q}', 200, 'userTime', required<UserTime>),
  fetchUserTimeEntries: get('/work-orders/{id}/work-order-user-times{q}', 200, 'userTimes', required<UserTime[]>),
  updateUserTime: patch('/work-order-user-times/{timeId}{q}', 200, 'userTime', required<UserTime>, {only: ['start_date', 'end_date', 'description']}),
  deleteUserTime: remove('/work-order-user-times/{timeId}', 200, 'userTime', optional<unknown>),

  fetchCounts: get('/work-orders/counts{q}', 200, 'workOrderCounts', required<WorkOrderStatusCount[]>),
  fetchStatusCounts: get('/work-orders/status-counts{q}', 200, 'statusCounts', required<WorkOrderStatusCount[]>),
  fetchStatuses: get('/work-order-statuses{q}', 200, 'statuses', required<WorkOrderStatus[]>),
  fetchBillingTypes: get('/work-order-billing-types{q}', 200, 'billingTypes', required<BillingType[]>),
  fetchSeverityLevels: get('/work-order-severity-levels{q}', 200, 'severityLevels', required<SeverityLevel[]>),
  fetchUrgencyLevels: get('/work-order-urgency-levels{q}', 200, 'urgencyLevels', required<UrgencyLevel[]>),
  fetchOriginatorTypes: get('/work-order-originator-types{q}', 200, 'originatorTypes', optional<unknown>),

  fetchSimilarIssues: get('/work-orders/{id}/similar-issues{q}', 200, 'similarIssues', optional<unknown>, elseCause),
  fetchWorkOrderKnowledgeBase: get('/work-orders-knowledge-base{q}', 200, 'knowledgeBase', optional<KnowledgeBaseEntry[]>, elseCause),
  createInvoice: post('/work-orders/{id}/invoice'),
  fetchInvoiceDraft: get('/work-orders/{id}/invoice-draft{q}'),
})
