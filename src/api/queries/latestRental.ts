import {fetchAndValidate} from '@/api/request/fetchAndValidate'
import type {Id} from '@/api/request/resource'
import type {AssetRecord} from '@/api-types/assets'
import root from '@/store'

import {useQueryFor} from './useQueryFor'

export const LATEST_RENTAL = 'latest-rental'
export const DRIVER_PHOTOS = 'driver-photo'

/** The records that are asked for by name. The plain fields of each come with it. */
const RENTAL_FIELDS =
  '{latest_rental{rental_status{name}drop_off_delivery{contact_name,contact_phone_number,location{street_1,street_2,city,state{abbreviation}}}order{user{first_name,last_name,company{name}}}}rental_branch{name}}'
const PHOTO_FIELDS =
  '{latest_rental{return_delivery{delivery_photos{photo}},drop_off_delivery{delivery_photos{photo}}}}'

export type RentedAsset = Pick<AssetRecord, 'latest_rental' | 'rental_branch'>

const fetchRented = (assetId: Id, include: string) =>
  fetchAndValidate<RentedAsset>(`/v2/assets/${assetId}?include=${include}`, root.store.getState().auth)

/** Who has the asset, or had it last. */
export const useLatestRental = (assetId: Id | null | undefined, enabled: boolean) =>
  useQueryFor(assetId, [LATEST_RENTAL, assetId], id => fetchRented(id, RENTAL_FIELDS), {enabled})

/** The photos that drivers took as they brought the asset and fetched it. */
export const useDriverPhotos = (assetId: Id | null | undefined, enabled: boolean) =>
  useQueryFor(assetId, [DRIVER_PHOTOS, assetId], id => fetchRented(id, PHOTO_FIELDS), {enabled})
