import {useMutation} from '@tanstack/react-query'
import {useState} from 'react'

import {addOnce, reviseEntry, type Revision} from '@/api/thunks/timeOnce'
import {useAppDispatch} from '@/store/hooks'

import {useInvalidateTime} from './queryKeys'
import {invalidateUserStatus} from './userStatus'

type Variables = {entryRevisionRequest: Revision}

/** Writes down a stretch of past time once, however often the form tries. */
export function useMutateCreateUserEntryRevision() {
  const dispatch = useAppDispatch()
  const [add] = useState(addOnce)
  return useMutation({
    mutationFn: ({entryRevisionRequest}: Variables) => dispatch(add(entryRevisionRequest)),
    onSettled: useInvalidateTime(),
  })
}

/** Replaces an entry. What the request leaves out stays as it was. Time that ran has an end then. */
export function useMutateUpdateEmployeeEntryRevision() {
  const dispatch = useAppDispatch()
  const invalidateTime = useInvalidateTime()
  return useMutation({
    mutationFn: ({entryRevisionRequest}: {entryRevisionRequest: Revision & {entry_id: string}}) =>
      dispatch(reviseEntry(entryRevisionRequest)),
    onSettled() {
      invalidateTime()
      void invalidateUserStatus()
    },
  })
}
