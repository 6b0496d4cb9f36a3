import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import type {WorkOrder} from '@/api-types/workOrders'
import {getAddress, getGeofenceFromAssetStatus} from '@/assets/details/places'
import {Share} from '@/assets/details/Share'
import {useAppSelector} from '@/store/hooks'
import {Card} from '@/ui-kit/Card'

import type {DetailsNavigation} from '../routes'
import {RentalInfo} from './RentalInfo'
import {WarrantiesCard} from './WarrantiesCard'

type Props = {
  navigation: DetailsNavigation
  workOrder: WorkOrder
  asset?: AssetRecord
  status?: AssetStatusRecord
  /** Whether the user may know only as much about the asset as the work order tells. */
  isBarred: boolean
}

/** What users need less often: numbers, location, warranties and rental. */
export function MoreAssetDetails({navigation, workOrder, asset, status, isBarred}: Props) {
  const geofences = useAppSelector(state => state.geofences.byGeofenceId)
  const {id, work_order_type_id} = workOrder
  const events = getWorkOrderTypeEvents(work_order_type_id)
  const place = getGeofenceFromAssetStatus(status, Object.values(geofences)) || getAddress(status, asset)

  const openMap = (assetId: number) => {
    events.touchAssetLocation({workorder_id: id, asset_id: assetId})
    navigation.navigate('WorkOrderDetailsAssetMap', {assetId})
  }
  const openSimilarIssues = () => {
    events.touchAssetSimilarIssues({workorder_id: id, asset_id: workOrder.asset_id ?? undefined})
    navigation.navigate('SimilarIssues', {similarIssuesLabel: 'Similar Issues', workOrderId: id})
  }

  return (
    <>
      {asset && (
        <>
          <NumberLine label="Serial Number" value={asset.serial_number} />
          <NumberLine label="VIN Number" value={asset.vin} />
          {status?.location && (
            <Card.LineItem
              label="Location"
              value={place || 'View'}
              valueNumberOfLines={2}
              onPress={() => openMap(asset.asset_id)}
            />
          )}
          {!isBarred && <WarrantiesCard asset={asset} />}
        </>
      )}
      {!isBarred && <RentalInfo navigation={navigation} workOrder={workOrder} />}
      <Card.LineItem label="Similar Issues" value="View" onPress={openSimilarIssues} />
    </>
  )
}

/** A line with a number of the asset. With a long press, users share the number, for example to order a part. */
const NumberLine = ({label, value}: {label: string; value?: string | null}) =>
  value ? (
    <Share content={value} accessibilityLabel={`${label}: ${value}`}>
      <Card.LineItem label={label} value={value} />
    </Share>
  ) : null
