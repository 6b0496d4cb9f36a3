import {useIsFocused} from '@react-navigation/native'
import {useQuery} from '@tanstack/react-query'
import {useMemo} from 'react'

import {fetchHistoricalRentals, fetchRentals} from '@/api/thunks/rentals'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

/** Returns the rentals with these statuses from the store. Historical rentals load only if `areHistorical` is true. */
export function useRentals(hasStatus: (statusId: number) => boolean, areHistorical: boolean) {
  const dispatch = useAppDispatch()
  const {rentals: byId, rentalIds} = useAppSelector(state => state.rentals)
  const rentals = useMemo(
    () => rentalIds.map(id => byId[id]).filter(({rental_status_id}) => hasStatus(rental_status_id)),
    [byId, rentalIds, hasStatus],
  )

  const {isFetching, isLoading, isError, refetch} = useQuery({
    queryKey: ['rentals', areHistorical],
    queryFn: async () => {
      await dispatch(areHistorical ? fetchHistoricalRentals(false) : fetchRentals(false))
      return true
    },
    enabled: useIsFocused(), // so that the list loads again each time it comes into view
    // Historical rentals don't change any more.
    staleTime: areHistorical ? Infinity : 0,
    retry: false, // the list says that it failed, and the user may try again
  })

  const isEmpty = rentals.length === 0
  return {
    rentals,
    isLoading: isLoading || (isFetching && isEmpty),
    hasFailed: isError && isEmpty,
    isOutdated: isError,
    reload: refetch,
  }
}
