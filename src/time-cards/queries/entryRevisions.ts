import {useMutation} from '@tanstack/react-query'
import {useState} from 'react'

import {addOnce, reviseEntry, type Revision} from '@/api/thunks/timeOnce'
import type {EntryId} from '@/api-types/time'
import {useAppDispatch} from '@/store/hooks'

import {useInvalidateTime} from './queryKeys'
import {invalidateUserStatus} from './userStatus'

type Variables = {entryRevisionRequest: Revision}

/** Adds a period of past time, but only once, however often the form tries. */
export function useMutateCreateUserEntryRevision() {
  const dispatch = useAppDispatch()
  const [add] = useState(addOnce)
  return useMutation({
    mutationFn: ({entryRevisionRequest}: Variables) => dispatch(add(entryRevisionRequest)),
    onSettled: useInvalidateTime(),
  })
}

/** Changes an entry. Fields that the request leaves out stay as they are. An entry that is still running ends. */
export function useMutateUpdateEmployeeEntryRevision() {
  const dispatch = useAppDispatch()
  const invalidateTime = useInvalidateTime()
  return useMutation({
    mutationFn: ({entryRevisionRequest}: {entryRevisionRequest: Revision & {entry_id: EntryId}}) =>
      dispatch(reviseEntry(entryRevisionRequest)),
    onSettled() {
      invalidateTime()
      void invalidateUserStatus()
    },
  })
}
