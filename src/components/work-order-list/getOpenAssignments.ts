import type {WorkOrderUserAssignment} from '@/api-types/workOrders'

export const getOpenAssignments = (assignments: (WorkOrderUserAssignment | null)[] = []) =>
  assignments.filter(assignment => assignment !== null && !assignment.end_date) as WorkOrderUserAssignment[]

export default getOpenAssignments
