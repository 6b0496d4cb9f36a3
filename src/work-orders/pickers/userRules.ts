import type {UserRecord} from '@/api-types/people'
import type {WorkOrderUserAssignment} from '@/api-types/workOrders'
import {compareCharacterCodes, selectedFirst} from '@/components/modals/selectedFirst'
import {CORVANE_COMPANY_ID, HALVAST_COMPANY_ID} from '@/config/constants'

export function filterUsersBySearch(users: UserRecord[] = [], search = '') {
  if (!search) return users
  const wanted = search.toLowerCase()
  return users.filter(({first_name, last_name, email_address}) =>
    [first_name, last_name, email_address].some(text => text?.toLowerCase().includes(wanted)),
  )
}

/**
 * Sorts users: selected users first, then by name. It leaves out the signed-in user, who has a separate row at the top.
 */
export const sortBySelectedUsers = (users: UserRecord[], selectedIds: number[], ownId?: number) =>
  selectedFirst(
    users.filter(({user_id}) => user_id !== ownId),
    ({user_id}) => selectedIds.includes(user_id),
    (a, b) =>
      compareCharacterCodes(a.last_name, b.last_name) || compareCharacterCodes(a.first_name, b.first_name),
  )

/** Returns the names of the assigned users in short: "Ann Lee, +2 more". */
export function getAssignmentsText(assignments?: Pick<WorkOrderUserAssignment, 'user'>[] | null) {
  if (!Array.isArray(assignments) || assignments.length === 0) return 'None'
  const [{user}, ...others] = assignments
  const name = `${user?.first_name ?? ''} ${user?.last_name ?? ''}`
  return others.length > 0 ? `${name}, +${others.length} more` : name
}

/** Whether this company services rented machines. Its staff then sees details of the rental in a work order. */
export const isRentalServiceProvider = (companyId?: unknown) =>
  companyId === CORVANE_COMPANY_ID || companyId === HALVAST_COMPANY_ID
