import {ASSET_TYPE_ID, ASSIGNMENT_TYPE_ID, ORIGINATOR_TYPE_ID, WORK_ORDER_TYPE_ID} from './ids'
import type {AuthUser} from './people'
import type {WorkOrder, WorkOrderUserAssignment} from './workOrders'

/** Whole records for tests and for trying things out; the app itself never loads them. */

export const mockLoggedInUser: AuthUser = {
  user_id: 5120,
  first_name: 'Dana',
  last_name: 'Reyes',
  email_address: 'dana.reyes@example.com',
  company_id: 310,
  company: {
    company_id: 310,
    name: 'Hollow Creek Rentals',
    i18n_locale: 'en-US',
    i18n_unit: 'imperial',
    i18n_temperature: 'F',
    timezone: 'America/Denver',
  },
  timezone: 'America/Denver',
  security_level_id: 3,
  read_only: false,
}

export const mockWorkOrderWithAsset: WorkOrder = {
  id: 88_042,
  work_order_id: 88_042,
  work_order_type_id: WORK_ORDER_TYPE_ID.workOrder,
  work_order_status_id: 1,
  status: {id: 1, name: 'Open', work_order_status_id: 1},
  description: 'Hydraulic hose leaks at the boom',
  solution: null,
  billing_type_id: 3,
  billing_notes: null,
  severity_level: {id: 1, name: 'Soft Down', severity_level_id: 1},
  urgency_level: {id: 3, name: 'Medium', urgency_level_id: 3},
  asset_id: 7001,
  asset: {
    asset_id: 7001,
    asset_type_id: ASSET_TYPE_ID.equipment,
    custom_name: 'EX-7001',
    make: {equipment_make_id: 12, name: 'Terrafirm'},
    model: 'TX 210',
  },
  branch_id: 21,
  branch: {branch_id: 21, name: 'Hollow Creek, West'},
  creator_user: mockLoggedInUser,
  date_created: '2025-03-04T15:20:00.000Z',
  due_date: null,
  scheduled_date: null,
  date_completed: null,
  date_billed: null,
  archived_date: null,
  hours_at_service: null,
  mileage_at_service: null,
  invoice_number: null,
  parent_work_order_id: null,
  child_work_order_ids: [],
  work_order_originator: {
    id: 4,
    work_order_originator_id: 4,
    work_order_id: 88_042,
    originator_type_id: ORIGINATOR_TYPE_ID.manual,
    originator_type: {id: 4, name: 'Manual', originator_type_id: 4},
    originator_id: null,
    originator_item_id: null,
  },
  notes: [],
  images: [],
  work_order_files: [],
  tags: [],
  user_assignments: [],
  user_times: [],
  time_tracking_entries: [],
  work_order_task_list_items: [],
}

export const mockOpenUserAssignment: WorkOrderUserAssignment = {
  id: 610,
  work_order_user_assignment_id: 610,
  work_order_user_assignment_type_id: ASSIGNMENT_TYPE_ID.mechanic,
  user: {user_id: 5133, first_name: 'Ike', last_name: 'Moran'},
  work_order_id: mockWorkOrderWithAsset.work_order_id,
  start_date: '2025-03-05T08:00:00.000Z',
  end_date: null,
}

export const mockEndedUserAssignment: WorkOrderUserAssignment = {
  ...mockOpenUserAssignment,
  end_date: '2025-03-06T16:30:00.000Z',
}
