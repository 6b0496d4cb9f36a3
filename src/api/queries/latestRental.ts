import {fetchAndValidate} from '@/api/request/fetchAndValidate'
import type {Id} from '@/api/request/resource'
import type {AssetRecord} from '@/api-types/assets'
import root from '@/store'

import {useQueryFor} from './useQueryFor'

export const LATEST_RENTAL = 'latest-rental'
export const DRIVER_PHOTOS = 'driver-photo'

/** The nested records that the request names. The server adds the plain fields of each record. */
const RENTAL_FIELDS =
  '{latest_rental{rental_status{name}drop_off_delivery{contact_name,contact_phone_number,location{street_1,street_2,city,state{abbreviation}}}order{user{first_name,last_name,company{name}}}}rental_branch{name}}'
const PHOTO_FIELDS =
  '{latest_rental{return_delivery{delivery_photos{photo}},drop_off_delivery{delivery_photos{photo}}}}'

export type RentedAsset = Pick<AssetRecord, 'latest_rental' | 'rental_branch'>

const fetchRented = (assetId: Id, include: string) =>
  fetchAndValidate<RentedAsset>(`/v2/assets/${assetId}?include=${include}`, root.store.getState().auth)

/** Loads who rents the asset, or has rented it last. */
export const useLatestRental = (assetId: Id | null | undefined, enabled: boolean) =>
  useQueryFor(assetId, [LATEST_RENTAL, assetId], id => fetchRented(id, RENTAL_FIELDS), {enabled})

/** Loads the photos that drivers took when they brought the asset and when they fetched it. */
export const useDriverPhotos = (assetId: Id | null | undefined, enabled: boolean) =>
  useQueryFor(assetId, [DRIVER_PHOTOS, assetId], id => fetchRented(id, PHOTO_FIELDS), {enabled})
