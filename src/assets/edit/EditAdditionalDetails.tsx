import type {AssetScreenProps} from '@/assets/details/routes'
import {AdditionalDetails} from '@/assets/form/AdditionalDetails'
import {useAppDispatch} from '@/store/hooks'

import {EditAsset} from './EditAsset'
import {openAdditionalDetails} from './editForm'
import {loadAssetData} from './loadAssetData'

/** The screen that edits an asset's details, except for make, model, category and class. */
export function EditAdditionalDetails({navigation, route}: AssetScreenProps<'EditAdditionalDetails'>) {
  const {assetId} = route.params
  const dispatch = useAppDispatch()
  const load = () => dispatch(loadAssetData(assetId))
  return (
    <EditAsset
      title="Additional Details"
      assetId={assetId}
      navigation={navigation}
      editing={{load, openForm: openAdditionalDetails}}
    >
      {fields => <AdditionalDetails {...fields} />}
    </EditAsset>
  )
}
