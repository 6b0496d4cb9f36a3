import {useState} from 'react'
import {Text} from 'react-native'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import type {AssetStatusRecord} from '@/api-types/assets'
import {AssetLinkConnected} from '@/assets/details/AssetLink'
import {ServiceIntervals, ServiceIntervalsLoading} from '@/assets/details/ServiceIntervals'
import {useAssetStatusSubscription} from '@/assets/details/useAssetStatusSubscription'
import {LineTryAgain} from '@/components/LineTryAgain'
import {openWorkOrder} from '@/components/openWorkOrder'
import {CORVANE_COMPANY_ID} from '@/config/constants'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {updateAssetStatuses} from '@/store/assetStatuses'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {Card} from '@/ui-kit/Card'
import {surfaceStyles} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import {EmptyAssetCard} from '../../asset-picker/EmptyAssetCard'
import type {DetailsCardProps} from '../layout.types'
import {AssetMetrics, AssetMetricsLoading} from './AssetMetrics'
import {MoreAssetDetails} from './MoreAssetDetails'
import {useWorkOrderAsset} from './useWorkOrderAsset'

export const WORK_ORDER_ASSET_STATUS_STREAM_FIELDS = [
  'asset_inventory_status',
  'geofences',
  'street',
  'city',
  'state',
]

export function AssetDataContent({navigation, workOrder}: DetailsCardProps) {
  const styles = useStyles()
  const dispatch = useAppDispatch()
  const [showsMore, setShowsMore] = useState(false)
  const assetId = workOrder?.asset_id ?? undefined
  const asset = useAppSelector(({assets}) => assets.assets[assetId ?? 0])
  const status = useAppSelector(({assetStatuses}) => assetStatuses.byAssetId[assetId ?? 0])
  const {allowNavigationToAsset, isBarred, isLoading, isStatusAwaited, hasFailed, reload, services} =
    useWorkOrderAsset(assetId)

  useAssetStatusSubscription({
    streamId: 'work-orders-asset-data',
    assetId: status?.asset_id,
    options: {only: WORK_ORDER_ASSET_STATUS_STREAM_FIELDS},
    callback: message => dispatch(updateAssetStatuses([message as AssetStatusRecord])),
  })

  if (!workOrder) return <AssetDataLoading />

  const {id, branch_id, work_order_type_id} = workOrder
  const inventoryStatus =
    KernelAuthentication.getCompanyId() === CORVANE_COMPANY_ID && status?.asset_inventory_status
  const toggleMore = () => {
    if (!showsMore) getWorkOrderTypeEvents(work_order_type_id).touchShowMoreAssetDetails({workorder_id: id})
    setShowsMore(!showsMore)
  }

  return (
    <>
      {!assetId && <EmptyAssetCard branchId={branch_id ?? undefined} workOrderId={id} />}
      {asset && (
        <>
          <AssetLinkConnected
            asset={asset}
            fetchSilently
            showArrow={allowNavigationToAsset}
            navigation={allowNavigationToAsset ? navigation : undefined}
            containerStyle={{borderTopWidth: 0}} // the card's header already has a line
          />
          {isStatusAwaited && !status ? <AssetMetricsLoading /> : <AssetMetrics status={status} />}
          {inventoryStatus && <Card.LineItem label="Inventory Status" value={inventoryStatus} />}
          {hasFailed && <LineTryAgain text="The asset could not be refreshed." onPress={reload} />}
        </>
      )}
      {assetId && !asset && <MissingAsset isLoading={isLoading} isBarred={isBarred} onPress={reload} />}
      {assetId && !isBarred && (
        <ServiceIntervals
          assetId={assetId}
          services={services}
          onNavigateToWorkOrder={raisedId => openWorkOrder(navigation, raisedId)}
        />
      )}
      {showsMore && (
        <MoreAssetDetails
          navigation={navigation}
          workOrder={workOrder}
          asset={asset}
          status={status}
          isBarred={isBarred}
        />
      )}
      <Touchable style={styles.toggle} makesWay onPress={toggleMore}>
        <Text style={styles.toggleText} testID="show-details-button">
          {showsMore ? 'Hide More Details' : 'Show More Details'}
        </Text>
      </Touchable>
    </>
  )
}

const AssetDataLoading = () => (
  <>
    <AssetMetricsLoading />
    <ServiceIntervalsLoading />
  </>
)

type MissingProps = {isLoading: boolean; isBarred: boolean; onPress: () => void}

/** Shown if the work order has an asset, but the asset isn't in the store. */
function MissingAsset({isLoading, isBarred, onPress}: MissingProps) {
  if (isLoading) return <AssetMetricsLoading />
  if (isBarred) return <Card.LineItem label="You have no access to this asset." />
  return <LineTryAgain text="The asset could not be loaded." onPress={onPress} />
}

const useStyles = surfaceStyles(colors => ({
  toggle: {minHeight: MIN_TOUCH_SIZE, alignItems: 'center', justifyContent: 'center'},
  toggleText: {...typography.textS, color: colors.primaryBlue},
}))
