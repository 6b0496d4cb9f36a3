import {useUnassignedTrackers} from '@/api/queries/company'
import {updateAsset} from '@/api/thunks/assets'
import type {AssetRecord} from '@/api-types/assets'
import {getTrackerName} from '@/assets/assetHelpers'
import {ModalPicker} from '@/components/modals/ModalPicker'
import {PickerNotice} from '@/components/modals/PickerNotice'
import {PickerTryAgain} from '@/components/modals/PickerTryAgain'
import {useOneAtATime} from '@/components/useOneAtATime'
import {updateAsset as updateStoredAsset} from '@/store/assets'
import {useAppDispatch} from '@/store/hooks'

/** Lets the user put another tracker on the machine. Mount it only while it is open: it starts without a choice. */
export function EditTrackerModal({asset, cancelPress}: {asset: AssetRecord; cancelPress: () => void}) {
  const dispatch = useAppDispatch()
  const {run} = useOneAtATime()
  const {data: trackers = [], isFetching, isError, refetch} = useUnassignedTrackers()

  const attach = async (name: string) => {
    const tracker = trackers.find(one => getTrackerName(one) === name)
    if (!tracker) return
    const {tracker_id} = tracker
    if (!(await dispatch(updateAsset(asset.asset_id, {tracker_id})))) return
    dispatch(updateStoredAsset(asset.asset_id, {tracker_id, tracker}))
    cancelPress()
  }
  return (
    <ModalPicker
      isVisible
      headerText="Select Tracker"
      pickerValues={trackers.map(getTrackerName)}
      selectItem={name => void run(() => attach(name))}
      cancelPress={cancelPress}
      isLoading={isFetching}
      emptyList={
        isError ? (
          <PickerTryAgain text="The trackers could not be loaded." onPress={() => void refetch()} />
        ) : (
          <PickerNotice text={isFetching ? '' : 'There are no unassigned trackers.'} />
        )
      }
    />
  )
}
