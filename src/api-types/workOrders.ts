import type {AssetRecord} from './assets'
import type {
  ASSIGNMENT_TYPE_ID,
  BILLING_TYPE_ID,
  ENABLED_CHANNEL_TYPE,
  ORIGINATOR_TYPE_ID,
  SEVERITY_LEVEL_ID,
  STATE_TASK_TYPE_ID,
  TASK_TYPE_ID,
  URGENCY_LEVEL_ID,
  WORK_ORDER_AGE_FILTER,
  WORK_ORDER_STATUS_ID,
  WORK_ORDER_TYPE_ID,
} from './ids'
import type {BranchRecord, CompanyRecord, UserRecord} from './people'
import type {TimeEntry} from './time'

/** Work orders and inspections, which are the same kind of record, and the records that belong to them. */

/** A member of an enumeration with its name. `id` and the field with the longer name hold the same number. */
export type Lookup<Field extends string, Id> = {id: Id; name: string} & Record<Field, Id>

export type WorkOrderStatus = Lookup<'work_order_status_id', WORK_ORDER_STATUS_ID>
export type SeverityLevel = Lookup<'severity_level_id', SEVERITY_LEVEL_ID>
export type UrgencyLevel = Lookup<'urgency_level_id', URGENCY_LEVEL_ID>
export type BillingType = Lookup<'billing_type_id', BILLING_TYPE_ID>

/** Lists are empty, never null. Requests for many work orders leave out the fields after `work_order_type_id`. */
export type WorkOrder = {
  id: number
  work_order_id: number
  description: string
  status: WorkOrderStatus | null
  billing_type_id: BILLING_TYPE_ID | null
  severity_level: SeverityLevel | null
  urgency_level: UrgencyLevel | null
  asset_id: number | null
  asset: AssetRecord | null
  branch_id: number | null
  branch: BranchRecord | null
  creator_user: UserRecord | null
  date_created: string
  due_date: string | null
  scheduled_date: string | null
  date_completed: string | null
  date_billed: string | null
  /** Set while the work order is deleted. */
  archived_date: string | null
  tags: CompanyTag[]
  user_assignments: WorkOrderUserAssignment[]
  work_order_originator: WorkOrderOriginator | null
  work_order_type_id: WORK_ORDER_TYPE_ID

  work_order_status_id: WORK_ORDER_STATUS_ID
  billing_notes: string | null
  solution: string | null
  /** The asset's hours and odometer when the work was done. */
  hours_at_service: number | null
  mileage_at_service: number | null
  invoice_number: string | null
  parent_work_order_id: number | null
  child_work_order_ids: number[]
  notes: WorkOrderNote[]
  images: WorkOrderImage[]
  work_order_files: WorkOrderFile[]
  user_times: WorkOrderUserTime[]
  time_tracking_entries: TimeEntry[]
  work_order_task_list_items: WorkOrderTaskList[]

  /** Whether the user may not open the work order, but only know of it. */
  limited_visibility?: boolean
  work_order_type?: Lookup<'work_order_type_id', WORK_ORDER_TYPE_ID>
  billing_type?: BillingType | null
  severity_level_id?: SEVERITY_LEVEL_ID | null
  urgency_level_id?: URGENCY_LEVEL_ID | null
  creator_user_id?: number
  cost?: number | null
  invoice_id?: number | null
}

export type WorkOrderOriginator = {
  id: number
  work_order_originator_id: number
  work_order_id: number
  originator_type_id: ORIGINATOR_TYPE_ID
  originator_type: Lookup<'originator_type_id', ORIGINATOR_TYPE_ID> | null
  originator_id: number | null
  originator_item_id: number | null
}

export type WorkOrderNote = {
  id: number
  work_order_note_id: number
  note: string | null
  creator: UserRecord | null
  date_created: string
  date_updated?: string
  archived_date: string | null
}

export type WorkOrderImage = {
  id: number
  work_order_image_id: number
  image_url: string
  description: string
  creator: UserRecord | null
  date_created: string
  date_updated?: string
}

export type WorkOrderFile = {
  id: number
  /** The full address, or a path on the file server. */
  url: string
  /** The full address, added when the work order arrives. */
  fileUrl?: string
  creator: UserRecord | null
  date_created: string
  date_updated: string
  metadata: {
    id: number
    created_by: number
    date: string
    mime_type: string
    original_filename: string
    size_bytes: number
  }
}

export type CompanyTag = {
  id: number
  name: string
  /** "#" and six hexadecimal digits. */
  color: string
  company_tag_id?: number
  company_id?: number
  company?: CompanyRecord
}

/** The assignment of a user to a work order. It is open while `end_date` is null. */
export type WorkOrderUserAssignment = {
  id: number
  work_order_user_assignment_id: number
  work_order_user_assignment_type_id: ASSIGNMENT_TYPE_ID
  user: UserRecord | null
  work_order_id: number
  work_order?: WorkOrder
  start_date: string
  end_date: string | null
}

/** Time on a work order, as it was stored before the time-tracking service. */
export type WorkOrderUserTime = {
  id: number
  work_order_id: number
  user_id: number
  user?: UserRecord | null
  start_date: string
  end_date: string
  description: string | null
}

export type WorkOrderStatusCount = {
  work_order_status_id: WORK_ORDER_STATUS_ID
  status_count: number
  archived_count?: number
}

/** A saved filter of the work-order table; an empty list restricts nothing. */
export type WorkOrderFilterPreset = {
  filter_preset_id: number
  name: string
  user_id: number
  user_default: boolean
  exclude_archived: boolean
  sort_column: string
  sort_direction: string
  column_layout: unknown
  work_order_age: (typeof WORK_ORDER_AGE_FILTER)[keyof typeof WORK_ORDER_AGE_FILTER] | null
  assigned_user_ids: number[]
  billing_type_ids: number[]
  branch_ids: number[]
  equipment_category_ids: number[]
  equipment_class_ids: number[]
  equipment_make_ids: number[]
  originator_type_ids: number[]
  severity_level_ids: number[]
  tag_ids: number[]
  urgency_level_ids: number[]
  work_order_status_ids: number[]
  work_order_type_ids: number[]
}

/** A past work order in the knowledge base. */
export type KnowledgeBaseEntry = {
  id: number
  work_order_id: number
  complaint: string | null
  cause: string | null
  correction: string | null
}

type NotificationChannel = keyof typeof ENABLED_CHANNEL_TYPE

/** Of what a user is notified, and how. */
export type WorkOrderSubscriptions = {
  BRANCH_CREATE_WORK_ORDER: {branch_ids: number[]; enabled_channels: NotificationChannel[]}
  WORK_ORDER_USER_ASSIGNMENT: {enabled_channels: NotificationChannel[]}
}

/** A task list of a company, which can be put on its work orders. */
export type CompanyTaskList = {
  id: number
  task_list_id: number
  company_id: number
  name: string
  description: string
  tasks: TaskListTask[]
  date_deleted: string | null
  maintenance_groups?: unknown[]
  maintenance_group_intervals?: unknown[]
}

export type TaskListTask = {
  id: number
  task_id: number
  task_list_id: number
  display_name: string
  task_type_id: TASK_TYPE_ID
  priority: number
  required: boolean
  options: TaskSelectOption[]
  date_created: string
  date_updated?: string
  date_deleted?: string | null
}

export type TaskSelectOption = {task_select_option_id: number; task_id: number; display_name: string}

/** A task list on a work order. Its tasks contain the answers. */
export type WorkOrderTaskList = {
  task_list_id: number
  name: string
  description: string
  items: WorkOrderTaskItem[]
}

type TaskItem<Type extends TASK_TYPE_ID> = {
  /** Unique among the tasks of this type only. */
  id: number
  task_type_id: Type
  display_name: string
  priority: number
  required: boolean
  finished: boolean
  note: string | null
  photos: WorkOrderTaskPhoto[]
  task_list_id: number
  user: UserRecord | null
  date_updated?: string
}

export type BooleanTaskItem = TaskItem<TASK_TYPE_ID.Boolean> & {
  work_order_checklist_item_id: number
  completed: boolean
}

export type StateTaskItem = TaskItem<TASK_TYPE_ID.State> & {
  work_order_state_item_id: number
  /** Missing or null while the task is unanswered. */
  work_order_state_item_type_id?: STATE_TASK_TYPE_ID | null
}

export type TextTaskItem = TaskItem<TASK_TYPE_ID.TextInput> & {
  work_order_text_item_id: number
  text: string | null
}

export type SingleSelectTaskItem = TaskItem<TASK_TYPE_ID.SingleSelect> & {
  work_order_single_select_item_id: number
  /** The option's `work_order_single_select_option_id`; null or 0 while none is chosen. */
  selection_id: number | null
  selection_options: WorkOrderTaskSelectOption[]
}

export type WorkOrderTaskSelectOption = {
  id: number
  work_order_single_select_option_id: number
  display_name: string
}

export type WorkOrderTaskItem = BooleanTaskItem | StateTaskItem | TextTaskItem | SingleSelectTaskItem

/** A change that a user makes to a task: one answer, or the note. */
export type TaskItemPatch = {
  completed?: boolean
  work_order_state_item_type_id?: STATE_TASK_TYPE_ID | null
  text?: string | null
  /** null clears the choice. */
  selection_id?: number | null
  note?: string | null
}

export type WorkOrderTaskPhoto = {
  work_order_task_photo_id: number
  task_item_id: number
  task_type_id: TASK_TYPE_ID
  filename: string
  mime_type: string
  size_bytes: number
  url: string
  user: UserRecord | null
  date_deleted: string | null
}
