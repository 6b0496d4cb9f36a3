import type {UserRecord} from '@/api-types/people'
import {useAppDispatch} from '@/store/hooks'
import {Modal} from '@/ui-kit/Modal'

import {fetchMechanicsList} from '../pickers/fetchMechanicsList'
import {UserList} from '../pickers/UserList'

type Props = {
  isVisible: boolean
  closeModal: () => void
  userIdsToAssign: number[]
  /** Told of every pressed row. */
  onUserAssignmentChange: (user: UserRecord) => void
}

/** Who shall work on a new work order. */
export function UserAssignmentModal({isVisible, closeModal, userIdsToAssign, onUserAssignmentChange}: Props) {
  const dispatch = useAppDispatch()
  const loadUsers = () =>
    dispatch(fetchMechanicsList()).catch(() => {
      // Whoever belongs to no company can still assign themselves.
    })
  return (
    <Modal
      title="Add Mechanic Assignment..."
      isVisible={isVisible}
      close={closeModal}
      onShow={loadUsers}
      roundedEdges={false}
    >
      <UserList assignedUserIds={userIdsToAssign} onPressUser={onUserAssignmentChange} />
    </Modal>
  )
}

export default UserAssignmentModal
