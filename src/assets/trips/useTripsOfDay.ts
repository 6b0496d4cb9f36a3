import {useQuery} from '@tanstack/react-query'

import type {TripRecord} from '@/api-types/trips'
import {useAppDispatch} from '@/store/hooks'

import {fetchTrips} from './loadTrips'

const NONE: TripRecord[] = []

/**
 * Returns the asset's trips on one day, the earliest first. The server decides which trips these are, because the
 * company's day may end at another hour than the user's. If `isWanted` is false, nothing is loaded or returned.
 */
export function useTripsOfDay(assetId: number, date: string, isWanted = true) {
  const dispatch = useAppDispatch()
  const {data, isFetching, isError, refetch} = useQuery({
    queryKey: ['trips-of-day', assetId, date],
    queryFn: () => dispatch(fetchTrips(assetId, date)),
    enabled: isWanted,
    retry: false, // the screen says that it failed, and the user may try again
  })
  return {trips: (isWanted && data) || NONE, isLoading: isFetching, hasFailed: isError, reload: refetch}
}
