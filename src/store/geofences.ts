import type {GeofenceRecord} from '@/api-types/people'

import {slice} from './slice'
import {tableBy, type Table} from './tables'

/** At present, nothing loads them. So where an asset is in a geofence, screens show its address instead of the name. */
const {on, reducer} = slice({
  byGeofenceId: {} as Table<GeofenceRecord>,
  isFetching: false,
  /** When geofences last came, in milliseconds since 1970. 0 if none came yet. */
  lastFetched: 0,
})
export const geofences = reducer

export const GEOFENCES_SET_DATA = 'GEOFENCES / SET DATA'
export const createGeofencesSetData = on(
  GEOFENCES_SET_DATA,
  (list: GeofenceRecord[], date: number = Date.now()) => ({geofences: list, date}),
  (_, {geofences: list, date}) => ({
    byGeofenceId: tableBy('geofence_id', list),
    isFetching: false,
    lastFetched: date,
  }),
)

export const GEOFENCES_TOGGLE_FETCHING = 'GEOFENCES / TOGGLE FETCHING'
export const toggleIsFetching = on(GEOFENCES_TOGGLE_FETCHING, (isFetching: boolean) => ({isFetching}))
