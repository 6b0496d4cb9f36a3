import {useFocusEffect} from '@react-navigation/native'
import {useCallback, useState} from 'react'

import {WorkOrderPublishers} from '@/api/resources/workOrders'
import {sortWorkOrdersByDate} from '@/api/rules/workOrderRules'
import {setLoadingByKey, runRequest} from '@/api/thunks/runRequest'
import {WORK_ORDER_STATUS_ID, WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import {useOpenInspection} from '@/assets/details/useOpenInspection'
import type {Navigation} from '@/components/canOpen'
import {useOpenRow} from '@/components/openWorkOrder'
import {ScreenHeader} from '@/components/ScreenHeader'
import {LIST, useWorkOrderRows} from '@/components/work-order-list/useWorkOrderRows'
import {type WorkOrderRow, WorkOrdersList} from '@/components/work-order-list/WorkOrdersList'
import {useAppDispatch} from '@/store/hooks'
import type {AppThunk} from '@/store/thunks'
import {SegmentedControl} from '@/ui-kit/SegmentedControl'

const INCOMPLETE = 0

/**
 * Loads the inspections of an asset. The server can filter by only one status, so all are loaded
 * to find the complete ones.
 */
const fetchAssetWorkOrderInspections =
  (assetId: number, isIncomplete: boolean, isRefreshing: boolean): AppThunk<Promise<WorkOrderRow[]>> =>
  dispatch => {
    const {open} = WORK_ORDER_STATUS_ID
    const search = {
      work_order_status_id: isIncomplete ? open : undefined,
      work_order_type_id: WORK_ORDER_TYPE_ID.inspection,
      asset_id: assetId,
    }
    return runRequest(dispatch, WorkOrderPublishers.fetchAll({search}), {
      log: {label: `WorkOrders.fetchAll( ${JSON.stringify({search})} )`},
      busy: setLoadingByKey('fetchAssetWorkOrderInspections', isRefreshing),
      success: 'workOrders',
      onSuccess: ({workOrders}) =>
        sortWorkOrdersByDate(
          workOrders.filter(({status}) => isIncomplete || status?.work_order_status_id !== open),
        ),
    })
  }

type Props = {
  route: {params: {assetId: number}}
  navigation: Navigation & {goBack: () => void}
}

/** The inspections of one asset. */
export function AssetInspections({route, navigation}: Props) {
  const {assetId} = route.params
  const dispatch = useAppDispatch()
  const [activeSegment, setActiveSegment] = useState(INCOMPLETE)

  const {workOrders, isLoading, hasFailed, isOutdated, reload} = useWorkOrderRows(
    [LIST.inspectionsOfAsset, assetId, activeSegment],
    isRefreshing =>
      dispatch(fetchAssetWorkOrderInspections(assetId, activeSegment === INCOMPLETE, isRefreshing)),
  )
  useFocusEffect(useCallback(() => void reload(), [reload]))

  const openInspection = useOpenInspection(navigation)
  const onWorkOrderPress = useOpenRow(navigation)

  return (
    <>
      <ScreenHeader
        title="Inspections"
        navigation={navigation}
        action={{title: 'New', onPress: () => openInspection(assetId)}}
      />
      <SegmentedControl
        values={['Incomplete', 'Complete']}
        selectedIndex={activeSegment}
        onTabPress={setActiveSegment}
      />
      <WorkOrdersList
        workOrders={workOrders}
        isLoading={isLoading}
        hasFailed={hasFailed}
        isOutdated={isOutdated}
        getWorkOrders={reload}
        branchSelected
        allSegmentLabel="Inspections"
        onWorkOrderPress={onWorkOrderPress}
      />
    </>
  )
}

export default AssetInspections
