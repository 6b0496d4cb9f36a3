import {AssetPublishers} from '@/api/resources/assets'
import {RentalPublishers} from '@/api/resources/rentals'
import {flatten, tripsSchema} from '@/api/resources/schemas'
import {XFieldsMasks} from '@/api/resources/XFieldsMasks'
import {runRequest} from '@/api/thunks/runRequest'
import type {TripRecord} from '@/api-types/trips'
import {isHired} from '@/assets/details/isHired'
import type {StoreState} from '@/store/hooks'
import type {AppThunk} from '@/store/thunks'
import {setTimecards, timecardsSetFetching} from '@/store/timecards'
import {setIsFetching, setTrips} from '@/store/trips'

import {getOrderedTrips} from './tripRules'

/** Returns whose trips to load. For a hired machine, that is the rental: earlier trips are the owner's business. */
function subjectOf({assets}: StoreState, assetId: number) {
  const asset = assets.assets[assetId] ?? {}
  return isHired(asset)
    ? ([RentalPublishers, asset.rental_id!] as const)
    : ([AssetPublishers, assetId] as const)
}

/** Loads the trips of one day in the company's time zone, the earliest first. Rejects if the server sends no list. */
export const fetchTrips =
  (assetId: number, date: string): AppThunk<Promise<TripRecord[]>> =>
  (dispatch, getState) => {
    const [publishers, id] = subjectOf(getState(), assetId)
    const options = {headers: {'X-Fields': XFieldsMasks.trips}, defaultContent: false}
    return runRequest(dispatch, publishers.fetchTrips(id, date, date, options), {
      log: {label: 'fetchTrips()'},
      busy: setIsFetching,
      success: 'trips',
      onSuccess({trips}) {
        const ordered = getOrderedTrips(trips)
        dispatch(setTrips(flatten(ordered, tripsSchema)))
        return ordered
      },
    })
  }

/** Loads what the asset did on each day. Resolves to the number of known days. Rejects if the server sends no list. */
export const fetchTimecards =
  (assetId: number, startDate: string, endDate: string): AppThunk<Promise<number>> =>
  (dispatch, getState) => {
    const [publishers, id] = subjectOf(getState(), assetId)
    return runRequest(dispatch, publishers.fetchTimecards(id, startDate, endDate), {
      log: {label: 'fetchTimecards()'},
      busy: timecardsSetFetching,
      success: 'timecards',
      onSuccess({timecards}) {
        // The copy fails if this isn't a list. Nothing else must get into the store.
        dispatch(setTimecards([...timecards], assetId))
        return timecards.length
      },
    })
  }
