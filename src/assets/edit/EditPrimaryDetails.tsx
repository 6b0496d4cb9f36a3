import {loadAsset} from '@/api/thunks/assets'
import type {AssetScreenProps} from '@/assets/details/routes'
import {AssetDetails} from '@/assets/form/AssetDetails'
import {useAppDispatch} from '@/store/hooks'

import {EditAsset} from './EditAsset'
import {openPrimaryDetails} from './editForm'

/** The screen that edits an asset's make, model, category and class. */
export function EditPrimaryDetails({navigation, route}: AssetScreenProps<'EditPrimaryDetails'>) {
  const {assetId} = route.params
  const dispatch = useAppDispatch()
  const load = async () => ({asset: await dispatch(loadAsset(assetId))})
  return (
    <EditAsset
      title="Asset Details"
      assetId={assetId}
      navigation={navigation}
      editing={{load, openForm: openPrimaryDetails}}
    >
      {({form, change}) => <AssetDetails form={form} change={change} />}
    </EditAsset>
  )
}
