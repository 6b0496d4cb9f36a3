import dayjs from 'dayjs'

import type {AssetTimecard} from '@/api-types/assets'
import {TRIP_TYPE_ID} from '@/api-types/ids'
import type {Coordinates} from '@/api-types/people'
import type {TrackingEvent, TrackingIncident, TripRecord} from '@/api-types/trips'
import {isValidLocation} from '@/assets/distances'
import {colors} from '@/ui-kit/colors'
import {toCompanyDay} from '@/utils/companyClock'
import {sortByDateAsc, sortByDateDesc} from '@/utils/dates'
import {toDate} from '@/utils/toDate'
import {localizeUnit, Units} from '@/utils/units'

import {getIncidentsOfType, isIncidentTypeOneOf} from './incidentTypes'

/** Returns the events that have a place, the newest first. */
export const getOrderedEventsWithLocation = (events: TrackingEvent[]) =>
  sortByDateDesc(
    events.filter(({location}) => isValidLocation(location)),
    'report_timestamp',
  )

/**
 * Sorts trips for the store: the earliest trip first, but within each trip the latest event first. The server may send
 * null for an empty list.
 */
export const getOrderedTrips = (trips: TripRecord[]) =>
  sortByDateAsc(
    trips.map(trip => ({
      ...trip,
      events: getOrderedEventsWithLocation(trip.events ?? []),
      incidents: trip.incidents ?? [],
    })),
    'start_timestamp',
  )

/** Returns the places of a trip, in the order in which the asset passed them. */
export const getPath = ({events}: TripRecord): Coordinates[] => events.map(({location}) => location).reverse()

const count = (number: number, unit: string) => `${number} ${unit}${number === 1 ? '' : 's'}`

/** Returns a text like "60 seconds", "4 mins" or "1 hr 31 mins". */
export function getDurationText(seconds?: number | null) {
  if (!seconds || seconds <= 60) return `${seconds ?? 0} seconds`
  const hours = Math.floor(seconds / 3600)
  const minutes = count(Math.floor(seconds / 60) % 60, 'min')
  return hours === 0 ? minutes : `${count(hours, 'hr')} ${minutes}`
}

/** Returns the number of trips. It is 0 if the machine neither ran nor moved, even if its tracker has counted some. */
export const getTripCount = ({on_time, distance, trip_count}: AssetTimecard) =>
  on_time || distance ? trip_count : 0

/** Returns a text like "12.50 miles". */
export function getTripDistance(miles?: number | null) {
  const {value, longUnit} = localizeUnit(Units.MILE, miles ?? 0)
  if (value < 0.5) return `< 1 ${longUnit}`
  const digits = {minimumFractionDigits: 2, maximumFractionDigits: 2}
  return `${value.toLocaleString(undefined, digits)} ${longUnit}${value > 1 ? 's' : ''}`
}

export const getTimecardForAssetByDate = (timecards: AssetTimecard[], date: string) =>
  timecards.find(timecard => timecard.date === date)

/**
 * Whether a trip of the asset began or ended on this day of the company. A running trip also belongs to today. No screen
 * uses this, because the server decides which trips a day has: see `useTripsOfDay`.
 */
export function filterTripsByAssetAndDate(
  {
    asset_id,
    start_timestamp,
    end_timestamp,
  }: Pick<TripRecord, 'asset_id' | 'start_timestamp' | 'end_timestamp'>,
  date: string,
  assetId: number,
) {
  return (
    asset_id === assetId &&
    [toDate(start_timestamp), toDate(end_timestamp) ?? new Date()].some(
      instant => instant && toCompanyDay(instant) === date,
    )
  )
}

export function getTripType({trip_type}: Pick<TripRecord, 'trip_type'>) {
  switch (trip_type?.trip_type_id) {
    case TRIP_TYPE_ID.hauling:
      return 'hauling'
    case TRIP_TYPE_ID.hauled:
    case TRIP_TYPE_ID['hauled-ignition-on']:
      return 'hauled'
    default:
      return 'regular'
  }
}

const PLAIN_LINE = {strokeColor: '#43b4e7', strokeOpacity: 1, zIndex: 99}
const HAULING_LINE = {...PLAIN_LINE, strokeColor: colors.defaultGeofence}

export const getPolylineStroke = (trip: Pick<TripRecord, 'trip_type'>) =>
  getTripType(trip) === 'regular' ? PLAIN_LINE : HAULING_LINE

export const getPolylineColor = (trip: Pick<TripRecord, 'trip_type'>) => getPolylineStroke(trip).strokeColor

/** Returns milliseconds. */
export const getDuration = ({start_timestamp, end_timestamp}: TripRecord) =>
  dayjs(end_timestamp).diff(start_timestamp)

/** Returns where a trip ended: "12 Main St Tulsa, Oklahoma". */
export function getAddress({end_street, end_city, end_state}: TripRecord) {
  if (!end_street) return 'Unknown Address'
  return end_city ? [`${end_street} ${end_city}`, end_state?.name].filter(Boolean).join(', ') : end_street
}

/** Returns where the engine was last switched off during a trip. */
export function getPolarCoordinates({incidents}: TripRecord): Partial<Coordinates> {
  const {latitude, longitude} =
    getIncidentsOfType(incidents, 'ignitionOff').at(-1)?.tracking_event?.location ?? {}
  return {latitude, longitude}
}

/** Cuts a trip to the part between two moments. */
export function trimTrip(trip: TripRecord | null | undefined, from: Date, to: Date): TripRecord | undefined {
  if (!trip) return undefined
  const end = trip.end_timestamp || sortByDateDesc([...trip.events], 'report_timestamp')[0]?.report_timestamp
  const start_timestamp = dayjs(trip.start_timestamp).isBefore(from)
    ? dayjs(from).format()
    : trip.start_timestamp
  const end_timestamp = dayjs(end).isAfter(to) ? dayjs(to).format() : end
  const isWithin = (incident: TrackingIncident) =>
    dayjs(incident.report_timestamp).isAfter(from) && dayjs(incident.report_timestamp).isBefore(to)
  const isIgnition = (incident: TrackingIncident) =>
    isIncidentTypeOneOf(incident, 'ignitionOn') || isIncidentTypeOneOf(incident, 'ignitionOff')
  return {
    ...trip,
    start_timestamp,
    end_timestamp,
    incidents: trip.incidents.filter(incident => isWithin(incident) && !isIgnition(incident)),
    trip_time_seconds: dayjs(end_timestamp).diff(start_timestamp, 'second'),
  }
}

type TripRequest = {id: number; params?: object; fields?: string}
type Ask<Result> = (id: number, params?: object, fields?: string) => Result

/** Loads the trips of a rental or of an asset. */
export function getTripsByType<Result>(
  source: {getRentalTrips: Ask<Result>; getAssetTrips: Ask<Result>},
  type: string,
  {id, params, fields}: TripRequest,
) {
  return type === 'rental'
    ? source.getRentalTrips(id, params, fields)
    : source.getAssetTrips(id, params, fields)
}
