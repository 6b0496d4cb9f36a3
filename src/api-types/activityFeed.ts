import type {BILLING_TYPE_ID, WORK_ORDER_STATUS_ID, WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import type {WorkOrderUserAssignment} from '@/api-types/workOrders'

export const ACTIVITY_FEED_ACTION_KEY = {ARCHIVE: 'ARCHIVE', UPDATE: 'UPDATE'} as const
export const ACTIVITY_FEED_SUBJECT_KEY = {USER: 'USER'} as const
export const ACTIVITY_FEED_TARGET_KEY = {WORK_ORDER: 'WORK_ORDER'} as const

/** What has changed in a work order. One message may tell of several changes. */
export type ActionContext = {
  /** With ARCHIVE: when the work order was deleted; empty once it is restored. */
  archived_date?: string | null
  billing_type_id?: BILLING_TYPE_ID
  work_order_status_id?: WORK_ORDER_STATUS_ID
  assigned_user?: WorkOrderUserAssignment
  unassigned_user?: WorkOrderUserAssignment
  added_company_tag_id?: number
  added_company_tag_color?: string
  added_company_tag_name?: string
  removed_company_tag_id?: number
  removed_company_tag_color?: string
  removed_company_tag_name?: string
}

/** A change of a work order, as the server announces it. Its ids are texts of digits. */
export type ActivityFeedMessage = {
  action: keyof typeof ACTIVITY_FEED_ACTION_KEY
  action_context?: ActionContext | null
  event_time: string
  /** Whether the event is an old one that is sent again. */
  historic_event?: boolean
  subject: keyof typeof ACTIVITY_FEED_SUBJECT_KEY
  subject_context?: {first_name?: string; last_name?: string} | null
  subject_id: string
  target: keyof typeof ACTIVITY_FEED_TARGET_KEY
  target_context?: {work_order_type_id?: WORK_ORDER_TYPE_ID} | null
  target_id: string
}
