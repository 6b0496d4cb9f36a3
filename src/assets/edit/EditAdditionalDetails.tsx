import type {AssetScreenProps} from '@/assets/details/routes'
import {AdditionalDetails} from '@/assets/form/AdditionalDetails'
import {useAppDispatch} from '@/store/hooks'

import {EditAsset} from './EditAsset'
import {openAdditionalDetails} from './editForm'
import {loadAssetFile} from './loadAssetFile'

/** All else that the company knows of the machine. */
export function EditAdditionalDetails({navigation, route}: AssetScreenProps<'EditAdditionalDetails'>) {
  const {assetId} = route.params
  const dispatch = useAppDispatch()
  const load = () => dispatch(loadAssetFile(assetId))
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
