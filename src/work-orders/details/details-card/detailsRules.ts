import type {UserRecord} from '@/api-types/people'
import type {WorkOrder, WorkOrderUserAssignment} from '@/api-types/workOrders'

/** The security levels of users. They decide what a user may do in the details. */
export const USER_ROLES = {
  APP_ADMIN: 1,
  MANAGER: 2,
  PENDING: 3,
  SALES: 4,
  USER: 5,
  OPERATIONS: 6,
  DRIVER: 7,
} as const

type ActiveAssignment = WorkOrderUserAssignment & {user: UserRecord}

export const getActiveAssignments = ({user_assignments}: Pick<WorkOrder, 'user_assignments'>) =>
  user_assignments.filter((one): one is ActiveAssignment => !one.end_date && Boolean(one.user))

export const canChangeTags = (securityLevelId?: number) =>
  [USER_ROLES.APP_ADMIN, USER_ROLES.MANAGER, USER_ROLES.USER].some(level => level === securityLevelId)
