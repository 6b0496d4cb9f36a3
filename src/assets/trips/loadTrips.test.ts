import {dispatch, getState, NO_ANSWER, startFakeServer} from '@/api/thunks/fakeServer'
import {setAssets} from '@/store/assets'

import {fetchTimecards, fetchTrips} from './loadTrips'
import {getTimecardDates} from './useTimecards'

jest.mock('@/platform/logError')

const DAY = '2027-01-05'
const event = {
  tracking_event_id: 3,
  report_timestamp: `${DAY}T12:00:00Z`,
  location: {latitude: 1, longitude: 1},
}
const trip = {trip_id: 2, asset_id: 1, start_timestamp: `${DAY}T12:00:00Z`, events: [event], incidents: []}
const card = {date: DAY, trip_count: 1, on_time: 60, distance: 1}

it.each([
  ['an asset of the company', {}, 'assets/1'],
  ['a hired asset through its rental', {rental_id: 9}, 'rentals/9'],
  ['an asset that is rented out to others', {rental_id: 9, _isTSPOwned: false}, 'assets/1'],
])('loads the trips and daily usage of %s', async (_, asset, subject) => {
  startFakeServer({[`get /${subject}/trips`]: [200, [trip]], [`get /${subject}/timecard`]: [200, [card]]})
  dispatch(setAssets({assets: {1: {asset_id: 1, ...asset} as never}}))

  expect(await dispatch(fetchTrips(1, DAY))).toEqual([trip])
  expect(await dispatch(fetchTimecards(1, DAY, DAY))).toBe(1)
  expect(getState().trips.trips).toEqual({
    trip: {2: {...trip, events: [3]}},
    events: {3: event},
    incidents: {},
  })
  expect(getState().timecards.timecards).toEqual({1: [card]})
})

it.each([
  [500, {message: 'Out of order'}],
  [200, {message: 'No list'}],
  [NO_ANSWER, undefined],
])('fails and stores nothing after an error or an invalid answer (status %i)', async (status, content) => {
  startFakeServer({'get /assets/1/trips': [status, content], 'get /assets/1/timecard': [status, content]})
  const loads = [dispatch(fetchTrips(1, DAY)), dispatch(fetchTimecards(1, DAY, DAY))]
  expect(await Promise.allSettled(loads)).toMatchObject([{status: 'rejected'}, {status: 'rejected'}])
  const {trips, timecards} = getState()
  expect([trips, timecards]).toMatchObject([{isFetching: false}, {isFetching: false, timecards: {}}])
  expect(trips.trips.trip).toEqual({})
})

it.each([
  ['across a clock change', undefined, '2027-03-09'],
  ['the rental began earlier', '2027-03-01', '2027-03-09'],
  ['the rental began this week', '2027-03-12', '2027-03-12'],
])('loads the usage of the last week, but not from before the rental: %s', (_, rentalStart, start) => {
  expect(getTimecardDates('2027-03-16', rentalStart)).toEqual({start, end: '2027-03-16'})
})
