import type {UNIT_ID, UNIT_TYPE_ABBREVIATIONS, UNIT_TYPE_ID} from './ids'

/** Service intervals and their units. */

export type UnitRecord = {
  unit_id: UNIT_ID
  name: string | null
  abbreviation: (typeof UNIT_TYPE_ABBREVIATIONS)[keyof typeof UNIT_TYPE_ABBREVIATIONS]
  unit_type_id: UNIT_TYPE_ID
  type: {unit_type_id: UNIT_TYPE_ID; name: string}
  unit_system_id: number
  unit_system: {unit_system_id: number; name: string}
  date_created: string
  date_updated: string
}

export type TimeInterval = {time_interval_id: number; value: number; unit: UnitRecord | null}
export type UsageInterval = {usage_interval_id: number; value: number; unit: UnitRecord | null}

export type ServiceInterval = {
  service_interval_id: number
  name: string
  time_interval_id: number | null
  time_interval: TimeInterval | null
  usage_interval_id: number | null
  usage_interval: UsageInterval | null
}

/** A service interval as a maintenance group applies it. */
export type MaintenanceGroupInterval = {
  maintenance_group_interval_id: number
  maintenance_group_id: number
  name: string
  description: string
  service_interval_id: number
  service_interval: ServiceInterval
  /** In the unit of the interval. */
  warn_from_due: number | null
  trigger_from_due: number | null
}

/**
 * Where an asset stands within one of its service intervals. By time, the previous and the next interval are
 * Unix seconds; by usage, readings in the interval's unit.
 */
export type UpcomingServiceInterval = {
  time_interval_id: number | null
  usage_interval_id: number | null
  /** null if the asset was never serviced, or if there is no reading. */
  previous_interval: number | null
  next_interval: number | null
  until_next_interval: number
  /** Fractions of the interval: the part that is used, and the part that is left. Missing if nobody knows them. */
  percentage_used?: number | null
  percentage?: number | null
  warn_exceeded: boolean
  trigger_exceeded: boolean
  /** The work order that was created for this service. */
  work_order_id: number | null
  can_view_work_order?: boolean | null
  maintenanceGroupInterval?: MaintenanceGroupInterval
}

/** An asset's service with the intervals that it is due by: time, usage, or both. */
export type UpcomingService = {maintenance_group_interval_id: number; intervals: UpcomingServiceInterval[]}
