import type {EntityTables} from './entities'
import {slice} from './slice'
import {replaceRows} from './tables'

type TripTables = Required<Pick<EntityTables, 'trip' | 'events' | 'incidents'>>

const {on, reducer} = slice({
  trips: {trip: {}, events: {}, incidents: {}} as TripTables,
  isFetching: false,
})
export const trips = reducer

export const SET_TRIPS = 'TRIPS / SET TRIPS'
export const setTrips = on(
  SET_TRIPS,
  ({entities}: {entities: EntityTables}) => ({data: entities}),
  ({trips: {trip, events, incidents}}, {data}) => ({
    trips: {
      trip: replaceRows(trip, data.trip),
      events: replaceRows(events, data.events),
      incidents: replaceRows(incidents, data.incidents),
    },
  }),
)

export const SET_IS_FETCHING = 'TRIPS / SET IS FETCHING'
export const setIsFetching = on(SET_IS_FETCHING, (isFetching: boolean) => ({isFetching}))
