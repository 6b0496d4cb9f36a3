import {useQuery} from '@tanstack/react-query'

import type {TripRecord} from '@/api-types/trips'
import {useAppDispatch} from '@/store/hooks'

import {fetchTrips} from './loadTrips'

const NONE: TripRecord[] = []

/**
 * The asset's trips on one day, the first one first. Which these are is up to the server: the company's day may end at
 * another hour than the user's. `isWanted`: they are shown, and loaded anew.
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
