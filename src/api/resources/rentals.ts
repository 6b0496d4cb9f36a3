import type {AssetTimecard} from '@/api-types/assets'
import type {Rental} from '@/api-types/rentals'
import type {TripRecord} from '@/api-types/trips'

import {
  elseFatalError,
  elseNothing,
  elseStatus,
  get,
  judged,
  patch,
  post,
  optional,
  resource,
  required,
  type Id,
} from '../request/resource'
import type {ApiResponse} from '../request/send'
import {addPhotoUrlToAsset} from '../rules/assetUtilities'
import {judgeCurrentTrip, timecardsOf, tripsOf} from './usage'

export type RentalContract = {type: string; contract_id: Id}

export function withPhoto(rental: Rental) {
  const {equipment, equipment_id} = rental
  // The record of one rental may name its machine only as `equipment_id`.
  if (equipment && equipment_id) equipment.asset_id ??= equipment_id
  addPhotoUrlToAsset(equipment ?? rental)
  return rental
}

const withPhotos = (rentals: Rental[]) => rentals.map(withPhoto)

/** Finds the rental contract of an order, which may have other contracts, or none. */
function judgeContracts({status, content}: ApiResponse) {
  if (status !== 200) return undefined
  const agreement = (content as RentalContract[]).find(({type}) => type === 'rental' || type === 'velloq')
  return agreement ? {name: 'agreement' as const, agreement} : {name: 'no rental contract found' as const}
}

// prettier-ignore
export const {endpoints: RentalEndpoints, publishers: RentalPublishers} = resource({
  fetchRental: get('/rentals/{rentalId}', 200, 'rental', withPhoto),
  fetchCompanyRentals: get('/companies/{myCompany}/rentals{q}', 200, 'rentals', withPhotos),
  updateRental: patch('/rentals/{rentalId}', 'any', 'updated', undefined, elseStatus),
  updateCompanyRental: patch((rentalId: Id, companyId: Id, body: object) => ({url: `/companies/${companyId}/rentals/${rentalId}`, body}), [200, 204], 'updated', optional<Rental | undefined>, {key: 'rental'}),
  cancelOffRent: patch('/rentals/{rentalId}/cancel-off-rent'),
  fetchRentalAgreement: judged(get('/orders/{orderId}/contracts'), judgeContracts, elseFatalError),
  requestService: post('/rentals/{rentalId}/service-request', 201, 'serviceRequest', optional<unknown>),
  fetchConditionSnapshots: get('/rentals/{rentalId}/condition-snapshots', 'default', 'snapshots', optional<unknown>),
  fetchUtilization: get('/companies/{companyId}/rental-utilization?start_date={start}&end_date={end}'),

  // The place and the use of a rented machine.
  fetchTimecards: get(timecardsOf('rentals'), 200, 'timecards', required<AssetTimecard[]>),
  fetchTrips: get(tripsOf('rentals'), 200, 'trips', required<TripRecord[]>),
  fetchTripEvents: get('/rentals/{rentalId}/trips/{tripId}/events{q}', 'any', 'tripEvents', optional<unknown>),
  fetchCurrentTrip: judged(get('/users/{me}/rental/{rentalId}/current-trip'), judgeCurrentTrip),
  fetchRentalHistory: get('/rentals/{rentalId}/history?start={start}&end={end}', 'any', 'rentalHistory', optional<unknown>, elseNothing),
  fetchLastKnownLocation: get('/rentals/{rentalId}/last-location?end={end}', 'any', 'lastLocation', optional<unknown>, elseStatus),
  shareLocation: judged(post('/share/location {rental_id, phone}'), () => null, elseStatus),
  fetchBleMessageLogs: get('/rentals/{rentalId}/ble-message-logs?start_date={start}&end_date={end}'),
  fetchTrackingEvents: get('/rentals/{rentalId}/tracking-events?start_date={start%}&end_date={end%}'),
  fetchTrackingEventsTimecard: get('/rentals/{rentalId}/tracking-events/timecard?start_date={start%}&end_date={end%}'),
})
