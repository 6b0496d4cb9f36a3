import {loadAsset} from '@/api/thunks/assets'
import type {AssetScreenProps} from '@/assets/details/routes'
import {AssetDetails} from '@/assets/form/AssetDetails'
import {useAppDispatch} from '@/store/hooks'

import {EditAsset} from './EditAsset'
import {openPrimaryDetails} from './editForm'

/** Where the machine stands in the catalogue. */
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
