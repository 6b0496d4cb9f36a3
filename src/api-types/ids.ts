/**
 * The platform's numbered kinds, statuses, levels and types, looked up both ways:
 * `ASSET_TYPE_ID.vehicle` is 2, `ASSET_TYPE_ID[2]` is "vehicle".
 */

type Ids<Name extends string> = Record<Name, number | string>

/** The names of an enumeration, in its order. */
export const namesOf = <Name extends string>(ids: Ids<Name>) =>
  Object.keys(ids).filter(key => Number.isNaN(Number(key))) as Name[]

/** The names with their numbers, in the same order. */
export const entriesOf = <Name extends string>(ids: Ids<Name>) =>
  namesOf(ids).map(name => [name, Number(ids[name])] as const)

export enum WORK_ORDER_TYPE_ID {
  workOrder = 1,
  inspection = 2,
}

export enum WORK_ORDER_STATUS_ID {
  open = 1,
  pending = 2,
  closed = 3,
  billed = 4,
}

export enum BILLING_TYPE_ID {
  warranty = 1,
  customer = 2,
  internal = 3,
}

/** The names of the billing types, as users read them. */
export const BILLING_TYPES: Record<number, string> = {1: 'Warranty', 2: 'Customer', 3: 'Internal'}

export enum SEVERITY_LEVEL_ID {
  softDown = 1,
  hardDown = 2,
}

export enum URGENCY_LEVEL_ID {
  critical = 1,
  high = 2,
  medium = 3,
  low = 4,
}

/** What created a work order. */
export enum ORIGINATOR_TYPE_ID {
  inspection = 1,
  DVIR = 2,
  maintenanceGroupInterval = 3,
  manual = 4,
  rentalServiceRequest = 5,
  workOrder = 6,
  offRent = 7,
  mspRequest = 8,
  job = 9,
  serviceBulletin = 10,
  postRentalCheckIn = 11,
  anomalyDetection = 12,
}

export enum ASSIGNMENT_TYPE_ID {
  mechanic = 1,
}

export enum TASK_TYPE_ID {
  Boolean = 1,
  State = 2,
  TextInput = 3,
  SingleSelect = 4,
}

/** The answer of a State task. */
export enum STATE_TASK_TYPE_ID {
  Pass = 1,
  Fail = 2,
  NA = 3,
}

export enum TaskListTargetEntityType {
  WORK_ORDER = 1,
  INSPECTION = 2,
}

export enum ASSET_TYPE_ID {
  equipment = 1,
  vehicle = 2,
  trailer = 3,
  attachment = 4,
  bucket = 5,
  smallTool = 6,
}

/** Begins at 0, so a status of 0 doesn't mean that there is none. */
export enum ASSET_INVENTORY_STATUS_ID {
  readyToRent = 0,
  needsInspection = 1,
  pendingReturn = 2,
  softDown = 3,
  hardDown = 4,
  preDelivered = 5,
  onRent = 6,
  assigned = 7,
  makeReady = 8,
  onRPO = 9,
}

export enum BRANCH_ASSET_ASSIGNMENT_TYPE_ID {
  inventory = 1,
  service = 2,
  rental = 3,
}

export enum EQUIPMENT_CONDITION_ID {
  excellent = 1,
}

export enum BRANCH_ID {
  headquarters = 1,
}

export enum RENTAL_STATUS_ID {
  NeedsApproval = 1,
  Draft = 2,
  Pending = 3,
  Scheduled = 4,
  OnRent = 5,
  OffRent = 6,
  Completed = 7,
  Cancelled = 8,
  Billed = 9,
}

export enum RENTAL_TYPE_ID {
  Standard = 1,
  Velloqs = 2,
  Bulk = 3,
  Internal = 4,
}

export enum RENTAL_PROTECTION_PLAN_ID {
  StandardOld = 1,
  ForestryDemolition = 2,
  StandardNZ = 3,
  Standard = 4,
}

export enum DELIVERY_STATUS_ID {
  Requested = 1,
  Confirmed = 2,
  Completed = 3,
  Cancelled = 4,
}

/** Who carries out a delivery. */
export enum DELIVERY_FACILITATOR_TYPE_ID {
  InHouse = 1,
  Outsourced = 2,
  Customer = 3,
}

export enum TRIP_TYPE_ID {
  regular = 1,
  hauling = 2,
  hauled = 3,
  'hauled-ignition-on' = 4,
  VisionLink = 5,
  deleted = 6,
  AEMP = 7,
}

export enum UNIT_TYPE_ID {
  length = 2,
  time = 8,
}

export enum UNIT_ID {
  hours = 15,
  weeks = 16,
  miles = 17,
  years = 19,
  months = 20,
  days = 21,
}

export const UNIT_TYPE_ABBREVIATIONS = {
  days: 'd',
  hours: 'h',
  miles: 'mi',
  months: 'mo',
  weeks: 'wk',
  years: 'yr',
} as const

export const WORK_ORDER_AGE_FILTER = {
  thisMonth: 'THIS_MONTH',
  thisWeek: 'THIS_WEEK',
  thisYear: 'THIS_YEAR',
  today: 'TODAY',
  yesterday: 'YESTERDAY',
} as const

export const ENABLED_CHANNEL_TYPE = {email: 'email', push: 'push', sms: 'sms'} as const
