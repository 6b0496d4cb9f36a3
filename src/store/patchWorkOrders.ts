import type {ActivityFeedMessage} from '@/api-types/activityFeed'
import type {WorkOrder, WorkOrderUserAssignment} from '@/api-types/workOrders'

export const processWorkOrderArchiveAction = (
  workOrder: WorkOrder,
  {action_context}: ActivityFeedMessage,
): WorkOrder => ({...workOrder, archived_date: action_context?.archived_date || null})

export function processWorkOrderUpdateAction(
  workOrder: WorkOrder,
  {action_context}: ActivityFeedMessage,
): WorkOrder {
  const {billing_type_id, work_order_status_id, assigned_user, unassigned_user} = action_context ?? {}
  const patched = {...workOrder}
  if (billing_type_id) patched.billing_type_id = billing_type_id
  if (work_order_status_id) patched.work_order_status_id = work_order_status_id

  const onThisWorkOrder = (assignment: WorkOrderUserAssignment) => ({...assignment, work_order: {...patched}})
  if (assigned_user) {
    const assignments = patched.user_assignments ?? []
    const isKnown = assignments.some(held => !held.end_date && isSameAssignment(held, assigned_user))
    if (!isKnown) patched.user_assignments = [...assignments, onThisWorkOrder(assigned_user)]
  }
  if (unassigned_user) {
    patched.user_assignments = patched.user_assignments?.map(held =>
      isSameAssignment(held, unassigned_user) ? onThisWorkOrder(unassigned_user) : held,
    )
  }
  return patched
}

const isSameAssignment = (a: WorkOrderUserAssignment, b: WorkOrderUserAssignment) =>
  a.work_order_user_assignment_id === b.work_order_user_assignment_id

const PATCHES = {ARCHIVE: processWorkOrderArchiveAction, UPDATE: processWorkOrderUpdateAction}

/** Applies messages to the stored work orders, one after another. Returns copies of those that have changed. */
export function updateWorkOrdersFromEvents(
  workOrders: Record<string, WorkOrder>,
  messages: ActivityFeedMessage[],
) {
  const patched: Record<string, WorkOrder> = {}
  for (const message of messages) {
    const workOrder = patched[message.target_id] ?? workOrders[message.target_id]
    const patch = PATCHES[message.action]
    if (workOrder && patch) patched[message.target_id] = patch(workOrder, message)
  }
  return patched
}
