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
  ['of the company', {}, 'assets/1'],
  ['that is hired', {rental_id: 9}, 'rentals/9'],
  ['that is rented out', {rental_id: 9, _isTSPOwned: false}, 'assets/1'],
])('asks for the use of a machine %s', async (_, asset, subject) => {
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
])('says that nothing came, and stores nothing of it (%i)', async (status, content) => {
  startFakeServer({'get /assets/1/trips': [status, content], 'get /assets/1/timecard': [status, content]})
  const loads = [dispatch(fetchTrips(1, DAY)), dispatch(fetchTimecards(1, DAY, DAY))]
  expect(await Promise.allSettled(loads)).toMatchObject([{status: 'rejected'}, {status: 'rejected'}])
  const {trips, timecards} = getState()
  expect([trips, timecards]).toMatchObject([{isFetching: false}, {isFetching: false, timecards: {}}])
  expect(trips.trips.trip).toEqual({})
})

it.each([
  ['over a change of the clocks', undefined, '2027-03-09'],
  ['of a longer rental', '2027-03-01', '2027-03-09'],
  ['of a rental that began meanwhile', '2027-03-12', '2027-03-12'],
])('reaches a week back: %s', (_, rentalStart, start) => {
  expect(getTimecardDates('2027-03-16', rentalStart)).toEqual({start, end: '2027-03-16'})
})
