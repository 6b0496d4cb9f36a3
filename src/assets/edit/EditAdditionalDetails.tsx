import {isRefusal} from '@/api/isRefusal'
import {fetchAssetStatusByAssetId, loadAsset} from '@/api/thunks/assets'
import type {AssetScreenProps} from '@/assets/details/routes'
import {AdditionalDetails} from '@/assets/form/AdditionalDetails'
import {fetchAssetPurchaseHistory} from '@/assets/queries/purchaseHistory'
import {useUser} from '@/assets/queries/useQueryFor'
import {fetchUserOrganizations} from '@/assets/queries/user'
import {useAppDispatch} from '@/store/hooks'

import {EditAsset} from './EditAsset'
import {type AssetFile, openAdditionalDetails} from './editForm'

/** A machine without a tracker has no status. */
const noneIfRefused = (error: unknown) => {
  if (!isRefusal(error)) throw error
  return undefined
}

/** All else that the company knows of the machine. */
export function EditAdditionalDetails({navigation, route}: AssetScreenProps<'EditAdditionalDetails'>) {
  const {assetId} = route.params
  const dispatch = useAppDispatch()
  const {user_id, can_create_asset_financial_records, can_read_asset_financial_records} = useUser()
  const canSeePrices = Boolean(can_read_asset_financial_records)
  const canEditPrices = canSeePrices && Boolean(can_create_asset_financial_records)

  const load = async (): Promise<AssetFile> => {
    const [asset, status, purchase, organizations] = await Promise.all([
      dispatch(loadAsset(assetId)),
      dispatch(fetchAssetStatusByAssetId(assetId)).catch(noneIfRefused),
      canSeePrices ? fetchAssetPurchaseHistory(assetId) : undefined,
      fetchUserOrganizations(user_id),
    ])
    return {asset, status, purchase, organizations}
  }
  return (
    <EditAsset
      title="Additional Details"
      assetId={assetId}
      navigation={navigation}
      editing={{load, openForm: openAdditionalDetails}}
    >
      {fields => <AdditionalDetails {...fields} canEditPrices={canEditPrices} />}
    </EditAsset>
  )
}
