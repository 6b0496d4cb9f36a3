import {ORIGINATOR_TYPE_ID, WORK_ORDER_STATUS_ID, WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import type {WorkOrder, WorkOrderUserAssignment} from '@/api-types/workOrders'
import {formatDateTime, formatDayMonthYear, formatTime, sortByDateDesc} from '@/utils/dates'
import type {DateInput} from '@/utils/toDate'

/** Rules for work orders and inspections, and their names. */

export const WORK_ORDER_STATUS = {open: 1, pending: 2, closed: 3, billed: 4, archived: 'archived'} as const

export const WORK_ORDER_TYPE = {workOrder: 1, inspection: 2} as const

export const WORK_ORDER_ORIGINATOR_TYPE = {
  inspection: 1,
  DVIR: 2,
  maintenanceGroupInterval: 3,
  manual: 4,
  rentalServiceRequest: 5,
  WorkOrder: 6,
  offRent: 7,
  MSPRequest: 8,
  job: 9,
} as const

export const SEVERITY_TYPE = {softDown: 1, hardDown: 2} as const

const DAY = {month: 'short', day: 'numeric', year: 'numeric'} as const

export const getFormattedDate = (date: DateInput) =>
  formatDateTime(date, null, {...DAY, hour: 'numeric', minute: '2-digit'})

export const getFormattedDateWithMonthDayYear = (date: DateInput) => formatDateTime(date, null, DAY)

type Dates = Partial<Pick<WorkOrder, 'date_created' | 'due_date' | 'scheduled_date' | 'date_completed'>>

/** "Create" stands where the user can set the missing date. */
export const getFormattedDates = (workOrder?: Dates | null) => ({
  dateCreated: getFormattedDate(workOrder?.date_created) ?? '-',
  dueDate: getFormattedDate(workOrder?.due_date) ?? 'Create',
  scheduledDate: getFormattedDate(workOrder?.scheduled_date) ?? 'Create',
  dateCompleted: getFormattedDate(workOrder?.date_completed),
})

/** Returns a day, and the time on the line below it. */
export function getScheduledDateTime(date: DateInput) {
  const day = formatDayMonthYear(date, null)
  return day && `${day}\n\r${formatTime(date)}`
}

export function getWorkOrderTitle(id?: number | null, workOrderTypeId?: number | null) {
  const isInspection = workOrderTypeId === WORK_ORDER_TYPE_ID.inspection
  if (!id) return isInspection ? 'Inspection' : 'Work Order'
  return `${isInspection ? 'INSP' : 'WO'}-${id}`
}

/** Whether a work order comes from a driver's vehicle inspection report. */
export const hasDVIROriginator = (workOrder?: Partial<Pick<WorkOrder, 'work_order_originator'>> | null) =>
  workOrder?.work_order_originator?.originator_type?.originator_type_id === ORIGINATOR_TYPE_ID.DVIR

type WithStatus = Partial<Pick<WorkOrder, 'status' | 'work_order_status_id'>> | null

const statusOf = (workOrder?: WithStatus) => workOrder?.status?.id ?? workOrder?.work_order_status_id

export const isOpenWorkOrder = (workOrder?: WithStatus) => statusOf(workOrder) === WORK_ORDER_STATUS_ID.open

export const isClosedWorkOrder = (workOrder?: WithStatus) =>
  statusOf(workOrder) === WORK_ORDER_STATUS_ID.closed

/** Whether the work is done. The work order may be billed already. */
export const isFinished = (workOrder?: WithStatus) =>
  isClosedWorkOrder(workOrder) || statusOf(workOrder) === WORK_ORDER_STATUS_ID.billed

type Assignment = Pick<WorkOrderUserAssignment, 'end_date' | 'work_order'>

export const isOpenWorkOrderAssignment = ({end_date, work_order}: Assignment) =>
  !end_date && isOpenWorkOrder(work_order)

/**
 * Whether the work order of an assignment is closed. The assignment itself may have ended before: its user still finds
 * the work order in the list.
 */
export const isClosedWorkOrderAssignment = ({work_order}: Pick<Assignment, 'work_order'>) =>
  isClosedWorkOrder(work_order)

type Searchable = Partial<Pick<WorkOrder, 'id' | 'description' | 'tags' | 'asset'>>

function searchTextsOf({id, description, tags, asset}: Searchable) {
  return [
    id,
    description,
    tags?.map(tag => tag.name).join(' '),
    asset?.custom_name,
    asset?.equipment?.custom_name,
    asset?.make?.name,
    asset?.model,
  ]
}

/**
 * Returns the work orders that contain the query, or the assignments whose work orders do. Looks in all fields in which
 * a user would expect it.
 */
export function searchWorkOrders<Item extends Searchable | {work_order?: Searchable}>(
  items: Item[],
  query?: string | number | null,
): Item[] {
  const wanted = String(query ?? '').toLowerCase()
  if (!wanted) return items
  return items.filter(item => {
    const workOrder = 'work_order' in item && item.work_order ? item.work_order : (item as Searchable)
    return searchTextsOf(workOrder).some(text => text && String(text).toLowerCase().includes(wanted))
  })
}

type Sortable = Pick<WorkOrder, 'date_created' | 'date_completed'> & WithStatus

/** Sorts the newest first: open work orders by the date of their creation, all others by that of their completion. */
export const sortWorkOrdersByDate = <Item extends Sortable>(workOrders: Item[]) =>
  sortByDateDesc(
    workOrders.map(workOrder => ({
      ...workOrder,
      _sortDate: workOrder.status?.name === 'Open' ? workOrder.date_created : workOrder.date_completed,
    })),
    '_sortDate',
  )
