import {ASSET_TYPE_ID} from '@/api-types/ids'

export const TYPES = {
  vehicle: ASSET_TYPE_ID.vehicle,
  equipment: ASSET_TYPE_ID.equipment,
  trailer: ASSET_TYPE_ID.trailer,
  smallTool: ASSET_TYPE_ID.smallTool,
  bucket: ASSET_TYPE_ID.bucket,
  attachment: ASSET_TYPE_ID.attachment,
}

/** Whether an asset is of this type. The server may send the id as a text. */
export const isType = (type: keyof typeof TYPES, asset?: {asset_type_id?: number | string | null} | null) =>
  Number(asset?.asset_type_id) === TYPES[type]
