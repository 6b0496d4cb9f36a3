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
  /** false: only those of the company are listed whom the app knows already. */
  asksForUsers?: boolean
}

/** The signed-in user, and below them the users of the company. */
export function UserList({assignedUserIds, onPressUser, asksForUsers = true}: Props) {
  const [search, setSearch] = useState('')
  // Nobody changes their place at a press: the next one would hit somebody else.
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
  // A company has at least the signed-in user.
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
