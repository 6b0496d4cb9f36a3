import {useQuery} from '@tanstack/react-query'
import {useMemo} from 'react'

import {rebuild, tripSchema} from '@/api/schemas'
import type {TripRecord} from '@/api-types/trips'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {sortByDateAsc} from '@/utils/dates'

import {fetchTrips} from './loadTrips'
import {filterTripsByAssetAndDate} from './tripRules'

const NONE: TripRecord[] = []

/** The asset's trips on one day of the company, the first one first. `isWanted`: they are shown, and loaded anew. */
export function useTripsOfDay(assetId: number, date: string, isWanted = true) {
  const dispatch = useAppDispatch()
  const tables = useAppSelector(({trips}) => (isWanted ? trips.trips : undefined))
  const {isFetching, isError, refetch} = useQuery({
    queryKey: ['trips-of-day', assetId, date],
    queryFn: () => dispatch(fetchTrips(assetId, date)),
    enabled: isWanted,
    retry: false, // the screen says that it failed, and the user may try again
  })

  const trips = useMemo(() => {
    if (!tables) return NONE
    const ofDay = Object.values(tables.trip).filter(trip => filterTripsByAssetAndDate(trip, date, assetId))
    return sortByDateAsc(
      ofDay.map(({trip_id}) => rebuild(trip_id, tripSchema, tables)!),
      'start_timestamp',
    )
  }, [tables, date, assetId])

  return {trips, isLoading: isFetching, hasFailed: isError, reload: refetch}
}
