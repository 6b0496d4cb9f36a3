import type {ActionContext, ActivityFeedMessage} from '@/api-types/activityFeed'
import {
  mockEndedUserAssignment,
  mockLoggedInUser,
  mockOpenUserAssignment,
  mockWorkOrderWithAsset,
} from '@/api-types/examples'
import {BILLING_TYPE_ID, WORK_ORDER_STATUS_ID} from '@/api-types/ids'

/** Example messages for tests, one for each kind of change. */

const message = (
  action: ActivityFeedMessage['action'],
  event_time: string,
  action_context: ActionContext,
): ActivityFeedMessage => ({
  action,
  action_context,
  event_time,
  subject: 'USER',
  subject_context: {first_name: mockLoggedInUser.first_name, last_name: mockLoggedInUser.last_name},
  subject_id: String(mockLoggedInUser.user_id),
  target: 'WORK_ORDER',
  target_context: {work_order_type_id: mockWorkOrderWithAsset.work_order_type_id},
  target_id: String(mockWorkOrderWithAsset.work_order_id),
})

export const mockWorkOrderDeleteEvent = message('ARCHIVE', '2025-03-07T09:00:00.000Z', {
  archived_date: '2025-03-07T09:00:00.000Z',
})
export const mockWorkOrderRestorationEvent = message('ARCHIVE', '2025-03-07T09:05:00.000Z', {})
export const mockWorkOrderBillingUpdateEvent = message('UPDATE', '2025-03-07T09:10:00.000Z', {
  billing_type_id: BILLING_TYPE_ID.customer,
})
export const mockWorkOrderStatusUpdateEvent = message('UPDATE', '2025-03-07T09:15:00.000Z', {
  work_order_status_id: WORK_ORDER_STATUS_ID.closed,
})
export const mockWorkOrderOpenUserAssignmentEvent = message('UPDATE', '2025-03-07T09:20:00.000Z', {
  assigned_user: mockOpenUserAssignment,
})
export const mockWorkOrderEndedUserAssignmentEvent = message('UPDATE', '2025-03-07T09:25:00.000Z', {
  unassigned_user: mockEndedUserAssignment,
})
export const mockWorkOrderAddTagEvent = message('UPDATE', '2025-03-07T09:30:00.000Z', {
  added_company_tag_id: 9,
  added_company_tag_color: '#3366CC',
  added_company_tag_name: 'Warranty claim',
})
export const mockWorkOrderRemoveTagEvent = message('UPDATE', '2025-03-07T09:35:00.000Z', {
  removed_company_tag_id: 9,
  removed_company_tag_color: '#3366CC',
  removed_company_tag_name: 'Warranty claim',
})
