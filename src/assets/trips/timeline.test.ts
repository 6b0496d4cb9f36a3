import type {TrackingIncident, TripRecord} from '@/api-types/trips'

import {getIncidentCategory, getIncidentName, incidentNameById} from './incidentTypes'
import {createTimelineFromIncidents} from './timeline'

const minute = (minutes: number) => new Date(Date.UTC(2027, 0, 5, 12, minutes))
const event = (id: number) => ({tracking_event_id: id}) as TripRecord['events'][number]

/** Makes an incident. Its name contains its type, and `minutes` count from noon. */
const incident = (typeId: number, fields: Partial<TrackingIncident> = {}, minutes = typeId) =>
  ({
    tracking_incident_type_id: typeId,
    tracking_incident_type: {name: `Type ${typeId}`},
    tracking_event_id: 100 + typeId,
    report_timestamp: minute(minutes).toISOString(),
    ...fields,
  }) as TrackingIncident

const trip = (fields: Partial<TripRecord> = {}) =>
  ({
    trip_id: 7,
    start_timestamp: minute(0).toISOString(),
    end_timestamp: minute(59).toISOString(),
    start_street: '1 Main St',
    start_city: 'Tulsa',
    start_state: {abbreviation: 'OK'},
    end_street: null,
    end_city: 'Joplin',
    end_state: {abbreviation: 'MO'},
    trip_time_seconds: 3540,
    events: [event(3), event(2), event(1)],
    incidents: [],
    hauling_trip_hauled_assets: [],
    ...fields,
  }) as unknown as TripRecord

const rowsOf = (incidents: TrackingIncident[]) => createTimelineFromIncidents(trip({incidents})).slice(1, -1)

it('shows where and when a trip started and ended', () => {
  expect(createTimelineFromIncidents(trip())).toEqual([
    {
      key: 'start-1',
      id: 1,
      severity: 'start',
      title: 'Starting Location',
      content: '1 Main St, Tulsa, OK',
      dateTime: minute(0),
      event: event(1),
    },
    {
      key: 'end-3',
      id: 3,
      severity: 'end',
      title: 'Ending Location',
      subtitle: '59 mins',
      content: 'Joplin, MO',
      dateTime: minute(59),
      event: event(3),
    },
  ])
})

it('leaves out unknown places, and the end time of a running trip', () => {
  const [start, end] = createTimelineFromIncidents(trip({events: [], end_timestamp: null}))
  expect(start).toEqual({
    key: 'start-start-7',
    id: 'start-7',
    severity: 'start',
    title: 'Starting Location',
    dateTime: minute(0),
  })
  expect(end).toEqual({key: 'end-end-7', id: 'end-7', severity: 'end', title: 'Ending Location'})
})

it('lists only the relevant incidents, sorted by time and with their severity', () => {
  const ids = [-1, ...Object.keys(incidentNameById).map(Number)]
  const rows = rowsOf(ids.map(id => incident(id)).reverse())
  expect(rows.map(({title, severity}) => `${severity}: ${title}`)).toEqual([
    'info: Type -1',
    'crit: Speeding',
    'warn: Type 3',
    'info: Type 4',
    'warn: Idling',
    'info: Type 9',
    'info: Type 10',
    ...[12, 13, 14, 15, 16, 18].map(id => `crit: Type ${id}`),
    ...[19, 20, 21, 22, 29, 32, 33].map(id => `info: Type ${id}`),
    'info: Over Speed Limit',
  ])
  expect(rows[0]).toMatchObject({key: 'info-99', id: 99, tripId: 7, dateTime: minute(-1)})
})

const threshold = (description: string, exceeded_value_range: unknown) => ({
  asset_incident_threshold: {asset_incident_threshold_field: {description}, exceeded_value_range},
})
const speeds = {vehicle_speed: 56.5, posted_speed_limit: 45, speed_unit: 'mph'}
const postedSpeed = threshold('Amount Over Posted Speed', '[5,]')

it.each<[string, TrackingIncident, object]>([
  [
    'idling with its start time and duration',
    incident(5, {duration: 299_000}, 30),
    {title: 'Idling', content: '4 mins', dateTime: new Date(minute(30).getTime() - 299_000)},
  ],
  [
    'speeding with its top speed and duration',
    incident(2, {duration: 60_000, optional_fields: {maxSpeed: 80.5}}, 30),
    {subtitle: '81 mph', content: '60 seconds', dateTime: minute(29)},
  ],
  ['speeding without a recorded speed as 0 mph', incident(2), {subtitle: '0 mph', content: '0 seconds'}],
  [
    'the speed and the posted limit',
    incident(36, {optional_fields: speeds}),
    {content: '57 mph', subtitle: 'Posted Limit: 45 mph'},
  ],
  [
    'no speed if its unit is missing',
    incident(36, {optional_fields: {...speeds, speed_unit: undefined}}),
    {content: '', subtitle: ''},
  ],
  [
    'a speed above the posted limit',
    incident(32, {...postedSpeed, optional_fields: speeds}),
    {title: 'Over Speed Limit', severity: 'crit', key: 'crit-132', content: '57 mph'},
  ],
  ['a speed back under the limit', incident(33, postedSpeed), {title: 'Under Speed Limit', severity: 'info'}],
  ['a low value', incident(32, threshold('Fuel', '[,50]')), {title: 'Fuel (Low)', severity: 'info'}],
  ['a high value', incident(32, threshold('Oil', '[80,]')), {title: 'Oil (High)'}],
  ['a value out of range', incident(32, threshold('Oil', '[10, 80]')), {title: 'Oil (Outside Range)'}],
  ['only the name if the range can’t be read', incident(32, threshold('Oil', '[-5,]')), {title: 'Oil'}],
  ['a value that is back to normal', incident(33, threshold('Oil', '[80,]')), {title: 'Type 33'}],
  [
    'an incident without a name as "Unknown Type"',
    incident(19, {tracking_incident_type: null as never}),
    {title: 'Unknown Type'},
  ],
])('shows %s', (_, reported, row) => {
  expect(rowsOf([reported])[0]).toMatchObject(row)
})

it.each([
  [1, 0, []],
  [2, 1, [{severity: 'haul', title: 'Hauling', subtitle: '1 Asset', id: 7, dateTime: minute(0)}]],
  [2, 2, [{title: 'Hauling', subtitle: '2 Assets', hauledAssets: [{asset_id: 0}, {asset_id: 1}]}]],
  [3, 0, [{severity: 'haul', title: 'Hauled'}]],
  [4, 0, [{title: 'Hauled'}]],
  [5, 0, []],
])('shows whether it was a hauling trip: type %i with %i hauled assets', (trip_type_id, count, rows) => {
  const hauling = Array.from({length: count}, (_, asset_id) => ({hauled_asset: {asset_id} as never}))
  const timeline = createTimelineFromIncidents(
    trip({trip_type: {trip_type_id, name: 'regular'}, hauling_trip_hauled_assets: hauling}),
  )
  expect(timeline.slice(1, -1)).toMatchObject(rows)
})

// The category of an incident type says nothing about its severity.
it.each([
  [36, 'crit', 'postedSpeedLimitExceeded'],
  [32, 'warn', 'assetThresholdExceeded'],
  [30, 'info', 'startStaleGPS'],
  [24, 'haul', 'hauledTripEnded'],
  [-1, 'camera', 'unknown'],
  [9, undefined, 'trackerInstalled'],
  [28, undefined, 'unknown'],
])('gives incident type %i the category %s and the name %s', (id, category, name) => {
  expect(getIncidentCategory(id)).toBe(category)
  expect(getIncidentName(incident(id))).toBe(name)
})
