import {useQuery} from '@tanstack/react-query'

import {fetchKeypadCodes, type KeypadOwner} from '@/api/thunks/keypads'
import type {KeypadCodeAssignment} from '@/api-types/assets'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

const NONE: KeypadCodeAssignment[] = []

/** Loads the codes on the keypad of a machine or a rental, and returns them from the store. */
export function useKeypadCodes(owner: KeypadOwner) {
  const {kind, id} = owner
  const dispatch = useAppDispatch()
  const stored = useAppSelector(
    ({keypadCodes: {byAssetId, byRentalId}}) => (kind === 'rental' ? byRentalId : byAssetId)[id],
  )
  const {isLoading, isError, refetch} = useQuery({
    queryKey: ['keypad-codes', kind, id],
    queryFn: () => dispatch(fetchKeypadCodes(owner)),
    retry: false, // the screen says that it failed, and the user may try again
  })
  return {
    codes: stored ?? NONE,
    isLoading: !stored && isLoading,
    hasFailed: !stored && isError,
    isOutdated: isError,
    reload: refetch,
  }
}
