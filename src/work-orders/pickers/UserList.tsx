import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'

import type {UserRecord} from '@/api-types/people'
import {SearchedList} from '@/components/modals/SearchedList'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {AssignmentModalUser} from './AssignmentModalUser'
import {fetchMechanicsList} from './fetchMechanicsList'
import {filterUsersBySearch, sortBySelectedUsers} from './userRules'

type Props = {
  assignedUserIds: number[]
  onPressUser: (user: UserRecord) => void
  /** If false, no users are loaded. The list then shows only the users that are already in the store. */
  asksForUsers?: boolean
}

/** Lists the signed-in user first, and then the other users of the company. */
export function UserList({assignedUserIds, onPressUser, asksForUsers = true}: Props) {
  const [search, setSearch] = useState('')
  // Assigned users come first, but only those assigned at the start. If a press moved a row, the next
  // press could hit another user.
  const [idsBefore] = useState(assignedUserIds)
  const myUser = useAppSelector(({auth}) => auth.user)
  const users = useAppSelector(({workOrders}) => workOrders.mechanicsList)
  const dispatch = useAppDispatch()
  const {isFetching, refetch} = useQuery({
    queryKey: ['company-users'],
    queryFn: async () => {
      await dispatch(fetchMechanicsList())
      return null
    },
    enabled: asksForUsers,
    gcTime: 0,
    retry: false,
  })
  // An empty list means a failure, because a company has at least the signed-in user.
  const hasFailed = asksForUsers && !isFetching && users.length === 0
  const others = sortBySelectedUsers(filterUsersBySearch(users, search), idsBefore, myUser.user_id)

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
      failure={
        hasFailed ? {text: 'The users could not be loaded.', onPress: () => void refetch()} : undefined
      }
    />
  )
}
