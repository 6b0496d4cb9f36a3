import {useNavigation} from '@react-navigation/native'
import {useState} from 'react'
import {Text} from 'react-native-paper'

import {explain} from '@/api/request/ApiError'
import {AssetPhoto} from '@/assets/details/AssetPhoto'
import {ListRow} from '@/components/ListRow'
import {CORVANE_COMPANY_ID} from '@/config/constants'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'
import {useSurface} from '@/ui-kit/surface'

import {saveField} from '../details/saveField'
import AssetPickerWithLocation from './AssetPicker'

type Props = {
  /** The work order's branch. */
  branchId?: number
  workOrderId: number
}

/** Shown in a work order that has no asset. A press lets the user assign one. */
export function EmptyAssetCard({branchId, workOrderId}: Props) {
  const dispatch = useAppDispatch()
  const navigation = useNavigation()
  const {primaryBlue} = useSurface()
  const [isChoosing, setIsChoosing] = useState(false)
  const assign = async (asset_id: number) => {
    try {
      await dispatch(saveField(workOrderId, {asset_id}))
    } catch (error) {
      dispatch(displayToast(explain(error, 'The asset could not be assigned.'), 'error'))
      throw error
    }
  }

  return (
    <>
      <ListRow
        leftIcon={<AssetPhoto />}
        title="No Asset Assigned"
        titleNumberOfLines={1}
        titleStyle={{color: primaryBlue, fontWeight: 'bold'}}
        subtitle={<Text>Press to Assign An Asset</Text>}
        onPress={() => setIsChoosing(true)}
      />
      {isChoosing && (
        <AssetPickerWithLocation
          title="Asset (required)"
          actionTitle="Assign Asset"
          // Corvane has many workshops. Each repairs the machines of its own branch.
          branchId={KernelAuthentication.getCompanyId() === CORVANE_COMPANY_ID ? branchId : undefined}
          isVisible
          navigation={navigation}
          close={() => setIsChoosing(false)}
          actionPress={({asset_id}) => assign(asset_id)}
        />
      )}
    </>
  )
}
