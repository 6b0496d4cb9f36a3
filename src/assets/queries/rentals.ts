import type {AssetRecord} from '@/api-types/assets'
import type {Rental} from '@/api-types/rentals'
import type {Id} from '@/api/resource'

import {getJson} from './request'
import {useQueryFor} from './useQueryFor'

export const RENTAL = 'rental'
export const DRIVER_PHOTOS = 'driver-photo'

export const useRental = (rentalId: Id | null | undefined, enabled: boolean) =>
  useQueryFor(rentalId, [RENTAL, rentalId], id => getJson<Rental>({url: `/rentals/${id}`}), {enabled})

const PHOTOS_OF_BOTH_DELIVERIES =
  '{latest_rental{return_delivery{delivery_photos{photo}},drop_off_delivery{delivery_photos{photo}}}}'

/** What the drivers saw who took the asset to its latest rental and fetched it back. */
export const useDriverPhotos = (assetId: Id | null | undefined, enabled: boolean) =>
  useQueryFor(
    assetId,
    [DRIVER_PHOTOS, assetId],
    id =>
      getJson<Pick<AssetRecord, 'latest_rental'>>({
        url: `/v2/assets/${id}?include=${PHOTOS_OF_BOTH_DELIVERIES}`,
      }),
    {enabled},
  )
