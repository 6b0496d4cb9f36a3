import type {AssetRecord} from './assets'
import type {ASSET_TYPE_ID, TRIP_TYPE_ID} from './ids'
import type {Coordinates, StateRecord} from './people'

/** Trips of assets, with their position reports and incidents. */

type NamedAsset = Pick<AssetRecord, 'asset_id' | 'custom_name' | 'description' | 'equipment_make_id'>

export type TripRecord = {
  trip_id: number
  asset_id: number
  trip_type: {trip_type_id: TRIP_TYPE_ID; name: keyof typeof TRIP_TYPE_ID}
  start_timestamp: string
  end_timestamp: string | null
  start_street: string | null
  start_city: string | null
  start_state: StateRecord | null
  end_street: string | null
  end_city: string | null
  end_state: StateRecord | null
  trip_distance_miles: number
  trip_time_seconds: number
  start_total_fuel_used_liters: number | null
  end_total_fuel_used_liters: number | null
  start_total_idle_fuel_used_liters: number | null
  end_total_idle_fuel_used_liters: number | null
  events: TrackingEvent[]
  incidents: TrackingIncident[]
  /** The asset that carried this asset, and the assets that this asset carried. */
  hauling_asset: NamedAsset | null
  hauling_trip_hauled_assets?: {hauled_asset: NamedAsset}[]
}

/** One position report. */
export type TrackingEvent = {
  tracking_event_id: number
  trip_id: number
  asset_id: number
  report_timestamp: string
  vendor_timestamp: string
  location: Coordinates
  speed: number
  /** Heading in degrees. */
  direction: number
  engine_active: boolean
}

export type TrackingIncident = {
  tracking_incident_id: number
  tracking_incident_type_id: number
  tracking_incident_type: {tracking_incident_type_id: number; name: string; alertable?: boolean}
  tracking_event_id: number
  tracking_event: TrackingEvent
  asset_id: number
  asset_type_id: ASSET_TYPE_ID
  report_timestamp: string
  /** Milliseconds. */
  duration: number | null
  geofence: {name: string} | null
  incident_viewed: boolean
  optional_fields: {
    maxSpeed?: number
    vehicle_speed?: number
    posted_speed_limit?: number
    speed_unit?: string
  } | null
  asset_incident_threshold_id: number | null
  asset_incident_threshold: {
    asset_incident_threshold_field: {description: string}
    exceeded_value_range: unknown
  } | null
}
