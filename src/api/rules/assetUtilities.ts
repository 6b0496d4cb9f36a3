import {getImageUrl, type ImageSettings} from './getImageUrl'

export {isType, TYPES} from './assetTypes'

type Owned = {company_id?: number | string | null; company?: {company_id?: number | string} | null}

/** Adds the address of the asset's photo to the record itself. */
export const addPhotoUrlToAsset = <Asset extends object>(asset: Asset, settings?: ImageSettings) =>
  Object.assign(asset, {_photoUrl: getImageUrl(asset, settings)})

/** Marks whether an asset belongs to another company. An asset without a company counts as the company's own. */
export function setTSPOwned<Asset extends Owned>(asset: Asset, companyId: number | string | undefined) {
  const owner = asset.company_id || asset.company?.company_id
  return Object.assign(asset, {_isTSPOwned: Boolean(owner) && String(owner) !== String(companyId)})
}
