import type {AssetRecord} from '@/api-types/assets'
import type {PhotoRecord} from '@/api-types/orders'
import {getContext, getSettings} from '@/kernel/KernelSettings'

import {isType} from './assetTypes'

const SIZES = ['small', 'thumbnail', 'medium', 'large'] as const

export type ImageSettings = {urls: {cdn: string}}

type Pictured = Pick<AssetRecord, 'vehicle_id' | 'asset_type_id'> & {photo?: Partial<PhotoRecord> | null}

/** Returns the address of the smallest copy of an asset's photo. Without a photo, that of a placeholder. */
export function getImageUrl(asset: Partial<Pictured>, {urls}: ImageSettings = getSettings(getContext())) {
  const {photo} = asset
  if (photo?.filename) {
    const size = SIZES.find(name => photo[name])
    return `${urls.cdn}/uploads/${size ? `${size}/` : ''}${photo.filename}`
  }
  const kind = asset.vehicle_id || isType('vehicle', asset) ? 'vehicle' : 'equipment'
  return `${urls.cdn}/img/${kind}placeholder.png`
}

export default getImageUrl
