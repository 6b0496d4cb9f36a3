import {useState} from 'react'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import {addAssignment, endAssignment} from '@/api/thunks/workOrders'
import type {UserRecord} from '@/api-types/people'
import type {WorkOrder} from '@/api-types/workOrders'
import {useAppSelector} from '@/store/hooks'
import {Modal} from '@/ui-kit/Modal'

import {UserList} from '../../pickers/UserList'
import {getAssignmentsText} from '../../pickers/userRules'
import {useOptimisticToggles} from '../../useOptimisticToggles'
import {DetailsRow} from './DetailsRow'
import {getActiveAssignments, USER_ROLES} from './detailsRules'

/** Shows who is assigned to the work order. A press lets the user change this. */
export function Assigned({workOrder}: {workOrder: WorkOrder}) {
  const {id, work_order_type_id} = workOrder
  const [isOpen, setIsOpen] = useState(false)
  const level = useAppSelector(({auth}) => auth.user.security_level_id)
  const hasUsers = useAppSelector(({workOrders}) => workOrders.mechanicsList.length > 0)
  const canRequestUsers = level === USER_ROLES.APP_ADMIN || level === USER_ROLES.MANAGER
  const assignments = getActiveAssignments(workOrder)

  const {ids, press} = useOptimisticToggles<UserRecord>({
    workOrder,
    idOf: user => user.user_id,
    idsOn: held => getActiveAssignments(held).map(({user}) => user.user_id),
    turn({entry: {user_id}, turnsOn}, held) {
      if (turnsOn) return addAssignment(id, user_id, false)
      const assignment = getActiveAssignments(held).find(({user}) => user.user_id === user_id)!
      return endAssignment(id, assignment.id, false)
    },
  })
  const open = () => {
    getWorkOrderTypeEvents(work_order_type_id).touchAssign({workorder_id: id})
    setIsOpen(true)
  }
  return (
    <>
      <DetailsRow
        label="Assigned"
        value={getAssignmentsText(assignments)}
        valueNumberOfLines={2}
        onPress={open}
      />
      <Modal
        title="Add Mechanic Assignment"
        isVisible={isOpen}
        close={() => setIsOpen(false)}
        roundedEdges={false}
      >
        <UserList
          assignedUserIds={ids}
          onPressUser={user => void press(user)}
          asksForUsers={canRequestUsers && !hasUsers}
        />
      </Modal>
    </>
  )
}
