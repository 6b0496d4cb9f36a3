import {Text, View} from 'react-native'

import type {UserRecord} from '@/api-types/people'
import type {WorkOrderUserAssignment} from '@/api-types/workOrders'
import {getFullName} from '@/utils/getFullName'

import {getOpenAssignments} from './getOpenAssignments'
import {useRowStyles} from './rowStyles'

/** Shows the initials of all users who are currently assigned. */
export function WorkOrderRowUsers({users}: {users?: WorkOrderUserAssignment[]}) {
  const styles = useRowStyles()
  const open = getOpenAssignments(users)
  if (open.length === 0) return null
  return (
    <View style={styles.users}>
      {open.map(({id, user}) => (
        <User key={user?.user_id ?? `assignment ${id}`} user={user} />
      ))}
    </View>
  )
}

export default WorkOrderRowUsers

type Name = Partial<Pick<UserRecord, 'first_name' | 'last_name'>> | null

export function User({user}: {user?: Name}) {
  const styles = useRowStyles()
  const initials = [user?.first_name, user?.last_name].map(name => name?.charAt(0)).join('')
  return (
    <View style={styles.bubble}>
      <Text style={styles.initials} accessibilityLabel={getFullName(user)}>
        {initials.toUpperCase()}
      </Text>
    </View>
  )
}
