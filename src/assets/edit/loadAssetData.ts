import {fetchAssetPurchaseHistory} from '@/api/queries/purchaseHistory'
import {fetchUserOrganizations} from '@/api/queries/user'
import {isRefusal} from '@/api/request/ApiError'
import {fetchAssetStatusByAssetId, loadAsset} from '@/api/thunks/assets'
import type {AppThunk} from '@/store/thunks'

import type {AssetData} from './editForm'

/** Turns a refusal into undefined, because not every machine has a live status or a purchase history. */
const noneIfRefused = (error: unknown) => {
  if (!isRefusal(error)) throw error
  return undefined
}

/** Loads everything about an asset that its forms show and this user may see. Rejects if something can't be loaded. */
export const loadAssetData =
  (assetId: number): AppThunk<Promise<AssetData>> =>
  async (dispatch, getState) => {
    const {user} = getState().auth
    const [asset, status, purchase, organizations] = await Promise.all([
      dispatch(loadAsset(assetId)),
      dispatch(fetchAssetStatusByAssetId(assetId)).catch(noneIfRefused),
      user.can_read_asset_financial_records
        ? fetchAssetPurchaseHistory(assetId).catch(noneIfRefused)
        : undefined,
      fetchUserOrganizations(user.user_id).catch(noneIfRefused),
    ])
    return {asset, status, purchase, organizations}
  }
