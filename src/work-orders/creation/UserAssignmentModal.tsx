import type {UserRecord} from '@/api-types/people'
import {Modal} from '@/ui-kit/Modal'

import {UserList} from '../pickers/UserList'

type Props = {
  isVisible: boolean
  closeModal: () => void
  userIdsToAssign: number[]
  /** Called each time the user presses a row. */
  onUserAssignmentChange: (user: UserRecord) => void
}

/** Asks who will work on a new work order. */
export function UserAssignmentModal({isVisible, closeModal, userIdsToAssign, onUserAssignmentChange}: Props) {
  return (
    <Modal title="Add Mechanic Assignment..." isVisible={isVisible} close={closeModal} roundedEdges={false}>
      <UserList assignedUserIds={userIdsToAssign} onPressUser={onUserAssignmentChange} />
    </Modal>
  )
}

export default UserAssignmentModal
