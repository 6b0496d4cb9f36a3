import {AssetPublishers} from '@/api/resources/assets'
import {RentalPublishers} from '@/api/resources/rentals'
import {flatten, tripsSchema} from '@/api/resources/schemas'
import {XFieldsMasks} from '@/api/resources/XFieldsMasks'
import {follow} from '@/api/thunks/follow'
import type {TripRecord} from '@/api-types/trips'
import {isHired} from '@/assets/details/isHired'
import type {StoreState} from '@/store/hooks'
import type {AppThunk} from '@/store/thunks'
import {setTimecards, timecardsSetFetching} from '@/store/timecards'
import {setIsFetching, setTrips} from '@/store/trips'

import {getOrderedTrips} from './tripRules'

/** A hired machine is asked for by its rental: where it was before is its owner's business. */
function subjectOf({assets}: StoreState, assetId: number) {
  const asset = assets.assets[assetId] ?? {}
  return isHired(asset)
    ? ([RentalPublishers, asset.rental_id!] as const)
    : ([AssetPublishers, assetId] as const)
}

/** The trips of one day of the company, the first one first. Rejects when no list came. */
export const fetchTrips =
  (assetId: number, date: string): AppThunk<Promise<TripRecord[]>> =>
  (dispatch, getState) => {
    const [publishers, id] = subjectOf(getState(), assetId)
    const options = {headers: {'X-Fields': XFieldsMasks.trips}, defaultContent: false}
    return follow(dispatch, publishers.fetchTrips(id, date, date, options), {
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

/** What was done on each day from the first to the last. Yields for how many that is known; rejects without a list. */
export const fetchTimecards =
  (assetId: number, startDate: string, endDate: string): AppThunk<Promise<number>> =>
  (dispatch, getState) => {
    const [publishers, id] = subjectOf(getState(), assetId)
    return follow(dispatch, publishers.fetchTimecards(id, startDate, endDate), {
      log: {label: 'fetchTimecards()'},
      busy: timecardsSetFetching,
      success: 'timecards',
      onSuccess({timecards}) {
        // Anything but a list must not get into the store.
        dispatch(setTimecards([...timecards], assetId))
        return timecards.length
      },
    })
  }
