import type {AssetReservation, Rental} from '@/api-types/rentals'

import {get, patch, post, optional, resource, required} from '../request/resource'

const RESERVATION_FIELDS = [
  'asset_id',
  'start_date',
  'end_date',
  'location_id',
  'reference',
  'signature',
  'purchase_order_id',
]

/** Quick rentals: the app's user starts them, changes their dates and ends them. */
// prettier-ignore
export const {endpoints: VelloqEndpoints, publishers: VelloqPublishers} = resource({
  createRental: post('/velloqs/reservation', 201, 'rental', required<Rental>, {only: RESERVATION_FIELDS}),
  fetchAssets: get('/velloqs/assets', 200, 'assets', optional<unknown>),
  fetchAssetSchedule: get('/velloqs/assets/{assetId}/schedule', 200, 'assets', required<AssetReservation[]>),
  patchStatus: patch('/velloqs/{rentalId}/rental-status', 200, 'updated'),
  patchRental: patch('/velloqs/{rentalId}', 200, 'rental', required<Rental>, {only: ['start_date', 'end_date']}),
})
