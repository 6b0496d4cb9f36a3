import type {AssetStatusRecord, AssetTimecard} from '@/api-types/assets'
import type {Coordinates} from '@/api-types/people'
import type {TrackingIncident, TripRecord} from '@/api-types/trips'

import type {Asset} from './assets'
import {createRandom, type Random} from './random'

const HOUR_MS = 3_600_000
const DAY_MS = 24 * HOUR_MS
const EVENT_EVERY_MS = 120_000

const STREETS = ['Main St', 'Industrial Pkwy', 'County Road 14', 'Airport Rd', 'Commerce Dr']

/** The incidents that a tracker can report during a trip. */
const INCIDENTS = [
  {id: 2, name: 'Overspeed', minutes: 2, optional_fields: {maxSpeed: 81}},
  {id: 5, name: 'Idle', minutes: 12, optional_fields: null},
  {id: 15, name: 'Hard Braking', minutes: 0, optional_fields: null},
  {
    id: 36,
    name: 'Posted Speed Limit Exceeded',
    minutes: 0,
    optional_fields: {vehicle_speed: 57, posted_speed_limit: 45, speed_unit: 'mph'},
  },
]

const LOADS = ['Skid steer', 'Plate compactor', 'Light tower']

const isoAt = (time: number) => new Date(time).toISOString()

/** Decides whether a trip is a transport. Then a vehicle carries other machines, or the machine is carried. */
function haulingOf(
  random: Random,
  isVehicle: boolean,
): Pick<TripRecord, 'trip_type' | 'hauling_trip_hauled_assets'> {
  const isHaul = random.chance(0.25)
  if (!isHaul) return {trip_type: {trip_type_id: 1, name: 'regular'}, hauling_trip_hauled_assets: []}
  if (!isVehicle) return {trip_type: {trip_type_id: 3, name: 'hauled'}, hauling_trip_hauled_assets: []}
  const loads = LOADS.slice(0, random.between(1, LOADS.length))
  return {
    trip_type: {trip_type_id: 2, name: 'hauling'},
    hauling_trip_hauled_assets: loads.map((description, index) => ({
      hauled_asset: {
        asset_id: 11_001 + index,
        custom_name: description,
        description,
      },
    })),
  }
}

/** Returns a trip that is still running, with only its data until now. */
function soFar(trip: TripRecord): TripRecord {
  const now = Date.now()
  const isPast = ({report_timestamp}: {report_timestamp: string}) => Date.parse(report_timestamp) <= now
  const seconds = Math.floor((now - Date.parse(trip.start_timestamp)) / 1000)
  return {
    ...trip,
    end_timestamp: null,
    end_street: null,
    end_city: null,
    end_state: null,
    trip_distance_miles: Math.round((trip.trip_distance_miles * seconds * 10) / trip.trip_time_seconds) / 10,
    trip_time_seconds: seconds,
    events: trip.events.filter(isPast),
    incidents: trip.incidents.filter(isPast),
  }
}

/**
 * Returns the trips of an asset on a day. They are the same for each call. Other machines than vehicles move little,
 * and nothing moves on Sundays.
 */
export function tripsOn(
  asset: Asset,
  {location, city, state}: AssetStatusRecord,
  date: string,
): TripRecord[] {
  const day = Date.parse(date)
  const random = createRandom(asset.asset_id * 31 + day / DAY_MS)
  const isVehicle = asset.asset_type_id === 2
  if (!asset.tracker_id || !location || new Date(day).getUTCDay() === 0) return []

  let time = day + (12 + random.next()) * HOUR_MS
  let place: Coordinates = location
  return Array.from({length: isVehicle ? random.between(2, 5) : random.between(0, 1)}, (_, index) => {
    const trip_id = asset.asset_id * 1_000_000 + (day / DAY_MS) * 10 + index
    const minutes = random.between(12, 55)
    const heading = 2 * Math.PI * random.next()
    const [start, end] = [time, time + minutes * 60_000]
    time = end + random.between(20, 90) * 60_000

    const [north, east] = [Math.cos(heading), Math.sin(heading)]
    const stride = (isVehicle ? 1 : 0.05) / 80
    const events = Array.from({length: Math.floor((minutes * 60_000) / EVENT_EVERY_MS) + 1}, (__, step) => {
      // Moves either north or south, or east or west, because the roads on the drawn map run in these directions.
      const isNorthward = random.chance(Math.abs(north) / (Math.abs(north) + Math.abs(east)))
      const [latitude, longitude] = isNorthward ? [Math.sign(north), 0] : [0, Math.sign(east)]
      if (step > 0) {
        place = {
          latitude: place.latitude + stride * latitude,
          longitude: place.longitude + stride * longitude,
        }
      }
      const timestamp = isoAt(start + step * EVENT_EVERY_MS)
      return {
        // Larger than 32 bits, like the ids of the real platform.
        tracking_event_id: trip_id * 100 + step,
        trip_id,
        asset_id: asset.asset_id,
        report_timestamp: timestamp,
        vendor_timestamp: timestamp,
        location: place,
        speed: isVehicle ? random.between(15, 68) : random.between(1, 4),
        direction: isNorthward ? 90 - 90 * latitude : 180 - 90 * longitude,
        engine_active: true,
      }
    })
    const met = isVehicle ? INCIDENTS.filter(() => random.chance(0.3)) : []
    const incidents = met.map(({id, name, minutes: lasted, optional_fields}, which): TrackingIncident => {
      const tracking_event = random.pick(events)
      return {
        tracking_incident_id: trip_id * 10 + which,
        tracking_incident_type_id: id,
        tracking_incident_type: {tracking_incident_type_id: id, name},
        tracking_event_id: tracking_event.tracking_event_id,
        tracking_event,
        asset_id: asset.asset_id,
        asset_type_id: asset.asset_type_id!,
        report_timestamp: tracking_event.report_timestamp,
        duration: lasted ? lasted * 60_000 : null,
        geofence: null,
        incident_viewed: false,
        optional_fields,
        asset_incident_threshold_id: null,
        asset_incident_threshold: null,
      }
    })
    const street = () => `${random.between(100, 9900)} ${random.pick(STREETS)}`
    return {
      trip_id,
      asset_id: asset.asset_id,
      ...haulingOf(random, isVehicle),
      start_timestamp: isoAt(start),
      end_timestamp: isoAt(end),
      start_street: street(),
      start_city: city ?? null,
      start_state: state ?? null,
      end_street: street(),
      end_city: city ?? null,
      end_state: state ?? null,
      trip_distance_miles: Math.round(stride * (events.length - 1) * 65 * 10) / 10,
      trip_time_seconds: minutes * 60,
      start_total_fuel_used_liters: null,
      end_total_fuel_used_liters: null,
      start_total_idle_fuel_used_liters: null,
      end_total_idle_fuel_used_liters: null,
      events,
      incidents,
      hauling_asset: null,
    } satisfies TripRecord
  })
    .filter(({start_timestamp}) => Date.parse(start_timestamp) < Date.now())
    .map(trip => (Date.parse(trip.end_timestamp) < Date.now() ? trip : soFar(trip)))
}

/** Returns a summary of the asset's trips for each day from `first` to `last`. The newest day comes first. */
export function timecardsBetween(asset: Asset, status: AssetStatusRecord, first: string, last: string) {
  const timecards: AssetTimecard[] = []
  for (let day = Date.parse(last.slice(0, 10)); day >= Date.parse(first.slice(0, 10)); day -= DAY_MS) {
    const date = isoAt(day).slice(0, 10)
    const trips = tripsOn(asset, status, date)
    timecards.push({
      date,
      trip_count: trips.length,
      distance: trips.reduce((sum, trip) => sum + trip.trip_distance_miles, 0),
      on_time: trips.reduce((sum, trip) => sum + trip.trip_time_seconds, 0),
    })
  }
  return timecards
}
