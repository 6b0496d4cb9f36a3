import {useState} from 'react'

import type {AssetRecord} from '@/api-types/assets'
import {useOpenInspection} from '@/assets/details/useOpenInspection'
import type {CreationModalProps} from '@/components/work-order-list/WorkOrdersContainerHeader'

import AssetPickerWithLocation from '../asset-picker/AssetPicker'

/** Asks for an asset. Then it opens the open inspection of this asset, or a new one if there is none. */
export function AddInspectionModal({isVisible, close, navigation}: CreationModalProps) {
  const openInspection = useOpenInspection(navigation)
  const [asset, setAsset] = useState<AssetRecord>()

  return (
    <AssetPickerWithLocation
      title="Add Inspection"
      isVisible={isVisible}
      close={close}
      navigation={navigation}
      deferLoading
      onSelect={setAsset}
      actionTitle={`Create Inspection for ${asset?.custom_name || asset?.asset_id}`}
      actionPress={({asset_id}) => void openInspection(asset_id)}
      discardQuestion="Discard the new inspection?"
    />
  )
}
