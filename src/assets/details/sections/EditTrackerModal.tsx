import {updateAsset} from '@/api/thunks/assets'
import type {AssetRecord, TrackerRecord} from '@/api-types/assets'
import {TrackerOptions} from '@/assets/form/companyOptions'
import {updateAsset as updateStoredAsset} from '@/store/assets'
import {useAppDispatch} from '@/store/hooks'
import {Modal} from '@/ui-kit/Modal'

type Props = {asset: AssetRecord; isVisible: boolean; cancelPress: () => void}

/** Puts another tracker on the machine. */
export function EditTrackerModal({asset: {asset_id: assetId, tracker}, isVisible, cancelPress}: Props) {
  const dispatch = useAppDispatch()
  const attach = async (chosen: TrackerRecord) => {
    const {tracker_id} = chosen
    if (!(await dispatch(updateAsset(assetId, {tracker_id})))) return
    dispatch(updateStoredAsset(assetId, {tracker_id, tracker: chosen}))
    cancelPress()
  }
  return (
    <Modal title="Select Tracker" isVisible={isVisible} close={cancelPress} roundedEdges={false}>
      <TrackerOptions chosen={tracker ?? undefined} onChoose={chosen => void attach(chosen)} />
    </Modal>
  )
}
