import {useQueryClient} from '@tanstack/react-query'
import {useState} from 'react'

import type {AssetRecord} from '@/api-types/assets'
import {findOpenInspection} from '@/assets/details/findOpenInspection'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'

import AssetPickerWithLocation from '../asset-picker/AssetPicker'
import {canOpenWorkOrders, openWorkOrder} from '../openWorkOrder'
import {reloadLists} from '../useWorkOrderRows'
import type {CreationModalProps} from './WorkOrdersContainerHeader'

/** Asks for the asset. Its open inspection is opened, or a new one if it has none. */
export function AddInspectionModal({isVisible, close, navigation}: CreationModalProps) {
  const dispatch = useAppDispatch()
  const cache = useQueryClient()
  const [asset, setAsset] = useState<AssetRecord>()

  const show = (id: number) => {
    reloadLists(cache)
    if (canOpenWorkOrders(navigation)) openWorkOrder(navigation, id)
    else dispatch(displayToast(`INSP-${id} is open`, 'success'))
  }
  const inspect = ({asset_id}: AssetRecord) => dispatch(findOpenInspection(asset_id, undefined, show))

  return (
    <AssetPickerWithLocation
      title="Add Inspection"
      isVisible={isVisible}
      close={close}
      navigation={navigation}
      deferLoading
      onSelect={setAsset}
      actionTitle={`Create Inspection for ${asset?.custom_name || asset?.asset_id}`}
      actionPress={inspect}
    />
  )
}
