import type {
  AssetRecord,
  AssetStatusRecord,
  EquipmentCategory,
  EquipmentModel,
  Warranty,
} from '@/api-types/assets'
import type {UpcomingService} from '@/api-types/maintenance'
import type {DeliveryRecord, OrderRecord, PurchaseOrder} from '@/api-types/orders'
import type {BranchRecord} from '@/api-types/people'
import type {Rental} from '@/api-types/rentals'
import type {TimeCardEntry, TimeTrackingJob, WorkCode} from '@/api-types/time'
import type {TripRecord} from '@/api-types/trips'
import type {
  CompanyTaskList,
  TaskListTask,
  WorkOrder,
  WorkOrderFilterPreset,
  WorkOrderSubscriptions,
  WorkOrderTaskItem,
  WorkOrderTaskList,
} from '@/api-types/workOrders'

type ListsOf<Row> = Row extends unknown
  ? {[Field in keyof Row]-?: NonNullable<Row[Field]> extends readonly unknown[] ? Field : never}[keyof Row]
  : never

type ListField = ListsOf<
  | AssetRecord
  | AssetStatusRecord
  | BranchRecord
  | CompanyTaskList
  | DeliveryRecord
  | EquipmentCategory
  | EquipmentModel
  | OrderRecord
  | PurchaseOrder
  | Rental
  | TaskListTask
  | TimeCardEntry
  | TimeTrackingJob
  | TripRecord
  | UpcomingService
  | Warranty
  | WorkCode
  | WorkOrder
  | WorkOrderFilterPreset
  | WorkOrderSubscriptions[keyof WorkOrderSubscriptions]
  | WorkOrderTaskItem
  | WorkOrderTaskList
>

/** The names of all fields that hold a list, in any record. If one is missing here, the types don't compile. */
// prettier-ignore
const LISTS = new Set(Object.keys({
  assetSchedule: true, asset_tags: true, assigned_user_ids: true, billing_type_ids: true, branch_ids: true,
  categories: true, child_jobs: true, child_work_order_ids: true, delivery_photos: true,
  diagnostic_codes: true, enabled_channels: true, equipment_assignments: true, equipment_category_ids: true,
  equipment_class_ids: true, equipment_classes: true, equipment_make_ids: true, events: true,
  geofences: true, hauling_trip_hauled_assets: true, images: true, incidents: true, intervals: true, items: true,
  location_assignments: true, locations: true, maintenance_group_intervals: true, maintenance_groups: true,
  notes: true, options: true, orders: true, organizations_assets: true, originator_type_ids: true,
  photos: true, salespersons: true, selection_options: true, severity_level_ids: true, tag_ids: true,
  tags: true, tasks: true, time_tracking_entries: true, urgency_level_ids: true, user_assignments: true,
  user_times: true, users: true, warranty_documents: true, warranty_items: true,
  work_code_relationships: true, work_codes: true, work_order_files: true, work_order_status_ids: true,
  work_order_task_list_items: true, work_order_type_ids: true,
} satisfies Record<ListField, true>))

/** In a work order, which has `images`, the notes are a list of records. In other records, they may be a text. */
const isListField = (field: string, record: {notes?: unknown}) =>
  field === 'notes' ? 'images' in record || isArray(record.notes) : LISTS.has(field)

/** The lists that the records of a list need. A task list without tasks may lack them, and so may an old task. */
const NEEDED: {[list: string]: ListField[] | undefined} = {
  work_order_task_list_items: ['items'],
  items: ['photos', 'selection_options'],
}

const {isArray} = Array

/** Whether anything in a record or a list has a value. */
function hasValue(record: any): boolean {
  for (const field in record) {
    const value = record[field]
    if (value !== null && (typeof value !== 'object' || hasValue(value))) return true
  }
  return false
}

/**
 * Whether a record stands for none: many servers write all fields of a missing record, each as null, even its id. But a
 * record without an id, like a user's settings, may exist without any value.
 */
const isMissing = (record: any) =>
  !hasValue(record) && Object.keys(record).some(field => /(^|_)id$/.test(field))

/**
 * Puts an empty list in place of null or {} where a field must hold a list, and where a needed list is missing. Removes
 * null from lists. Puts null in place of records that stand for none. It changes the answer itself, which no other code
 * has seen yet.
 */
export function normalizeAnswer(value: any, needed?: ListField[]): any {
  if (typeof value !== 'object' || value === null) return value
  if (isArray(value)) {
    for (let index = 0; index < value.length; index++) normalizeAnswer(value[index], needed)
    return value.includes(null) ? value.filter(item => item !== null) : value
  }
  if (needed) for (const list of needed) value[list] ??= []
  for (const field in value) {
    const member = value[field]
    if (typeof member !== 'object') continue
    if (isListField(field, value))
      value[field] = isArray(member) || hasValue(member) ? normalizeAnswer(member, NEEDED[field]) : []
    else if (member !== null && isMissing(member)) value[field] = null
    else normalizeAnswer(member)
  }
  return value
}

/**
 * Parses an answer of the servers. They may send null for an empty list, and a screen that expects a list would crash:
 * so null becomes an empty list here, for all screens. Screens must expect null in every other field.
 */
export const parseAnswer = (text: string) => normalizeAnswer(JSON.parse(text))
