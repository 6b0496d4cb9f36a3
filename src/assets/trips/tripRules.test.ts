import type {TrackingEvent, TripRecord} from '@/api-types/trips'
import {LocaleSettings} from '@/utils/LocaleSettings'

import {
  filterTripsByAssetAndDate,
  getDurationText,
  getOrderedTrips,
  getPath,
  getTripCount,
  getTripDistance,
  trimTrip,
} from './tripRules'

afterEach(LocaleSettings.reset)

it.each([
  [undefined, '0 seconds'],
  [1, '1 seconds'],
  [60, '60 seconds'],
  [61, '1 min'],
  [3600, '1 hr 0 mins'],
  [5460, '1 hr 31 mins'],
  [86_400, '24 hrs 0 mins'],
  [90_060, '25 hrs 1 min'],
])('shows a duration of %p seconds as "%s"', (seconds, text) => {
  expect(getDurationText(seconds)).toBe(text)
})

it.each([
  ['imperial', 0.4, '< 1 mile'],
  ['imperial', 0.5, '0.50 mile'],
  ['imperial', 1, '1.00 mile'],
  ['imperial', 1234.5, '1,234.50 miles'],
  ['metric', 0.4, '0.64 kilometer'],
  ['metric', 10, '16.09 kilometers'],
  ['metric', undefined, '< 1 kilometer'],
])('in %s units, shows a distance of %p miles as "%s"', (unit, miles, text) => {
  LocaleSettings.set({unit})
  expect(getTripDistance(miles)).toBe(text)
})

it('counts no trips for a day when the machine did not run or move', () => {
  const day = {date: '2027-01-05', trip_count: 3}
  expect(getTripCount({...day, on_time: 0, distance: 0})).toBe(0)
  expect(getTripCount({...day, on_time: 5, distance: 0})).toBe(3)
})

const NOW = '2027-01-05T06:10:00Z' // ten past midnight in Chicago

it.each([
  ['late in the evening', '2027-01-05T04:00:00Z', '2027-01-05T05:00:00Z', ['2027-01-04']],
  ['across midnight', '2027-01-05T05:50:00Z', '2027-01-05T06:05:00Z', ['2027-01-04', '2027-01-05']],
  ['still running after midnight', '2027-01-05T05:50:00Z', null, ['2027-01-04', '2027-01-05']],
  ['a year ago', '2026-01-05T12:00:00Z', '2026-01-05T13:00:00Z', []],
])("lists trips by day in the company's time zone: %s", (_, start_timestamp, end_timestamp, days) => {
  jest.useFakeTimers({now: new Date(NOW)})
  const trip = {asset_id: 1, start_timestamp, end_timestamp}
  const week = ['2027-01-03', '2027-01-04', '2027-01-05', '2027-01-06']
  expect(week.filter(day => filterTripsByAssetAndDate(trip, day, 1))).toEqual(days)
  expect(week.some(day => filterTripsByAssetAndDate(trip, day, 2))).toBe(false)
  jest.useRealTimers()
})

const at = (minute: number, latitude: number | null) =>
  ({
    report_timestamp: `2027-01-05T12:${minute}:00Z`,
    location: latitude === null ? null : {latitude, longitude: -90},
  }) as TrackingEvent

it('sorts trips by start time, and leaves invalid positions out of their paths', () => {
  const trips = [
    {start_timestamp: '2027-01-05T12:00:00Z', events: [at(20, 36), at(10, 35), at(15, 0), at(30, null)]},
    // This trip began earlier, though its timestamp is greater when compared as text.
    {start_timestamp: '2027-01-05T13:00:00+02:00', events: []},
    {start_timestamp: '2027-01-05T14:00:00Z', events: null, incidents: null},
  ] as unknown as TripRecord[]
  const ordered = getOrderedTrips(trips)
  expect(ordered.map(trip => getPath(trip).map(({latitude}) => latitude))).toEqual([[], [35, 36], []])
  expect(ordered.at(-1)?.incidents).toEqual([])
})

it('trims a running trip to the given time span', () => {
  const incident = (minute: number, typeId = 5) => ({...at(minute, 1), tracking_incident_type_id: typeId})
  const trip = {
    start_timestamp: '2027-01-05T12:00:00Z',
    end_timestamp: null,
    events: [at(10, 1), at(50, 1), at(30, 1)],
    incidents: [incident(10), incident(20), incident(25, 19), incident(30)],
  } as unknown as TripRecord
  const cut = (from: string, to: string) =>
    trimTrip(trip, new Date(`2027-01-05T${from}Z`), new Date(`2027-01-05T${to}Z`))!

  expect(cut('12:10:00', '12:30:30')).toMatchObject({
    incidents: [trip.incidents[1], trip.incidents[3]],
    trip_time_seconds: 1230,
  })
  expect(cut('11:00:00', '14:00:00')).toMatchObject({
    start_timestamp: trip.start_timestamp,
    end_timestamp: trip.events[1].report_timestamp,
    trip_time_seconds: 3000,
  })
})
