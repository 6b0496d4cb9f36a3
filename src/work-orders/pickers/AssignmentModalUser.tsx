import type {UserRecord} from '@/api-types/people'
import {CheckRow} from '@/components/modals/CheckRow'
import {getFullName} from '@/utils/getFullName'

type Props = {
  user: UserRecord
  /** The signed-in user. */
  myUser: Partial<UserRecord>
  isAssigned: boolean
  onPress: () => void
}

/** A row with a user who can be assigned to a work order. */
export function AssignmentModalUser({user, myUser, isAssigned, onPress}: Props) {
  const isMe = user.user_id === myUser.user_id
  const ownAction = isAssigned ? 'Leave Work Order' : 'Join Work Order'
  return (
    <CheckRow
      label={getFullName(user)}
      isChecked={isAssigned}
      onPress={onPress}
      action={isMe ? ownAction : undefined}
      testID={`assignment-user-${user.user_id}`}
    />
  )
}

export default AssignmentModalUser
