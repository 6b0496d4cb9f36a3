import {useState} from 'react'

import type {UserRecord} from '@/api-types/people'
import {useAppSelector} from '@/store/hooks'

import {AssignmentModalUser} from './AssignmentModalUser'
import {SearchedList} from './SearchedList'
import {filterUsersBySearch, sortBySelectedUsers} from './userRules'

type Props = {assignedUserIds: number[]; onPressUser: (user: UserRecord) => void}

/** The signed-in user, and below them the loaded users of the company. */
export function UserList({assignedUserIds, onPressUser}: Props) {
  const [search, setSearch] = useState('')
  const myUser = useAppSelector(({auth}) => auth.user)
  const users = useAppSelector(({workOrders}) => workOrders.mechanicsList)
  const others = sortBySelectedUsers(filterUsersBySearch(users, search), assignedUserIds, myUser.user_id)

  return (
    <SearchedList
      placeholder="Search for a User"
      search={search}
      setSearch={setSearch}
      entries={[myUser as UserRecord, ...others]}
      keyOf={({user_id}) => user_id}
      renderEntry={user => (
        <AssignmentModalUser
          user={user}
          myUser={myUser}
          isAssigned={assignedUserIds.includes(user.user_id)}
          onPress={() => onPressUser(user)}
        />
      )}
    />
  )
}
