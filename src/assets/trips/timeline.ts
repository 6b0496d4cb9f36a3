import type {TrackingEvent, TrackingIncident, TripRecord} from '@/api-types/trips'
import {sortByDateAsc} from '@/utils/dates'
import {toDate} from '@/utils/toDate'

import {getThresholdIncidentVerbiage, isIncidentTypeOneOf} from './incidentTypes'
import {getDurationText, getTripType} from './tripRules'

export type Severity = 'start' | 'end' | 'crit' | 'warn' | 'info' | 'haul'

/** One row of a trip's timeline. */
export type TimelineObject = {
  key: string
  id: number | string
  severity: Severity
  title?: string
  subtitle?: string
  content?: string
  dateTime?: Date
  /** Only the rows for the start and the end of a trip have it: the first or the last position report. */
  event?: TrackingEvent
  hauledAssets?: NonNullable<TripRecord['hauling_trip_hauled_assets']>[number]['hauled_asset'][]
  tripId?: number
}

const row = (fields: Omit<TimelineObject, 'key'>): TimelineObject => ({
  key: `${fields.severity}-${fields.id}`,
  ...fields,
})

const CRITICAL = [2, 12, 13, 14, 15, 16, 18]
const WARNING = [3, 5]

export function getIncidentSeverity(typeId: number) {
  if (CRITICAL.includes(typeId)) return 'crit'
  return WARNING.includes(typeId) ? 'warn' : 'info'
}

/** Types of incidents that are left out: they tell the user nothing, or another row already tells it. */
const LEFT_OUT = [1, 6, 11, 17, 23, 24, 25, 26, 27, 30, 31]

function describeSpeeds({optional_fields}: TrackingIncident) {
  const {vehicle_speed = 0, posted_speed_limit: limit, speed_unit: unit} = optional_fields ?? {}
  const speed = Math.round(vehicle_speed)
  return {
    content: speed && unit ? `${speed} ${unit}` : '',
    subtitle: limit && unit ? `Posted Limit: ${limit} ${unit}` : '',
  }
}

function describeIncident(
  incident: TrackingIncident,
): Pick<TimelineObject, 'title' | 'subtitle' | 'content' | 'dateTime'> & {severity?: Severity} {
  const reported = toDate(incident.report_timestamp)
  const durationMs = incident.duration ?? 0
  // An incident that lasts is reported when it has ended. So its start is calculated.
  const lasting = {
    content: getDurationText(durationMs / 1000),
    dateTime: reported && new Date(reported.getTime() - durationMs),
  }
  const isExceeded = isIncidentTypeOneOf(incident, 'assetThresholdExceeded')
  const isThreshold = isExceeded || isIncidentTypeOneOf(incident, 'assetThresholdCleared')
  const field = incident.asset_incident_threshold?.asset_incident_threshold_field?.description

  if (isIncidentTypeOneOf(incident, 'idle')) return {title: 'Idling', ...lasting}
  if (isIncidentTypeOneOf(incident, 'overspeed')) {
    const topSpeed = Math.round(incident.optional_fields?.maxSpeed ?? 0)
    return {title: 'Speeding', subtitle: `${topSpeed} mph`, ...lasting}
  }
  if (isIncidentTypeOneOf(incident, 'postedSpeedLimitExceeded')) {
    return {title: 'Over Speed Limit', ...describeSpeeds(incident), dateTime: reported}
  }
  if (isThreshold && field === 'Amount Over Posted Speed') {
    const what: {title: string; severity: Severity} = isExceeded
      ? {title: 'Over Speed Limit', severity: 'crit'}
      : {title: 'Under Speed Limit', severity: 'info'}
    return {...what, ...describeSpeeds(incident), dateTime: reported}
  }
  const title = isExceeded ? getThresholdIncidentVerbiage(incident) : undefined
  return {title: title ?? (incident.tracking_incident_type?.name || 'Unknown Type'), dateTime: reported}
}

function haulingRows({trip_id: id, start_timestamp, ...trip}: TripRecord): TimelineObject[] {
  const type = getTripType(trip)
  if (type === 'regular') return []
  const common = {id, severity: 'haul', dateTime: toDate(start_timestamp)} as const
  if (type === 'hauled') return [row({...common, title: 'Hauled'})]
  const hauledAssets = trip.hauling_trip_hauled_assets?.map(({hauled_asset}) => hauled_asset) ?? []
  const subtitle = `${hauledAssets.length} Asset${hauledAssets.length === 1 ? '' : 's'}`
  return [row({...common, title: 'Hauling', subtitle, hauledAssets})]
}

const placeOf = (...parts: (string | null | undefined)[]) => parts.filter(Boolean).join(', ')

/** Returns the rows of a trip's timeline, from start to end. Pass a trip from `getOrderedTrips`. */
export function createTimelineFromIncidents(trip: TripRecord): TimelineObject[] {
  const {trip_id: tripId, events} = trip
  const [latest, earliest] = [events[0], events.at(-1)]
  const incidents = sortByDateAsc([...trip.incidents], 'report_timestamp').filter(
    ({tracking_incident_type_id: typeId}) => !LEFT_OUT.includes(typeId),
  )

  return [
    row({
      id: earliest?.tracking_event_id ?? `start-${tripId}`,
      title: 'Starting Location',
      severity: 'start',
      dateTime: toDate(trip.start_timestamp),
      ...(earliest && {
        event: earliest,
        content: placeOf(trip.start_street, trip.start_city, trip.start_state?.abbreviation),
      }),
    }),
    ...haulingRows(trip),
    ...incidents.map(incident =>
      row({
        id: incident.tracking_event_id,
        severity: getIncidentSeverity(incident.tracking_incident_type_id),
        tripId,
        ...describeIncident(incident),
      }),
    ),
    row({
      id: latest?.tracking_event_id ?? `end-${tripId}`,
      title: 'Ending Location',
      severity: 'end',
      dateTime: toDate(trip.end_timestamp),
      ...(latest && {
        event: latest,
        subtitle: getDurationText(trip.trip_time_seconds),
        content: placeOf(trip.end_street, trip.end_city, trip.end_state?.abbreviation),
      }),
    }),
  ]
}
