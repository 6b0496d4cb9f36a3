import {useFocusEffect} from '@react-navigation/native'
import {useCallback, useState} from 'react'

import {sortWorkOrdersByDate} from '@/api/rules/workOrderRules'
import {fetchWorkOrders} from '@/api/thunks/workOrders'
import type {Navigation} from '@/components/canOpen'
import {useOpenRow} from '@/components/openWorkOrder'
import {ScreenHeader} from '@/components/ScreenHeader'
import {LIST, useWorkOrderRows} from '@/components/work-order-list/useWorkOrderRows'
import {WorkOrdersList} from '@/components/work-order-list/WorkOrdersList'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {AddWorkOrderModal} from '../creation/AddWorkOrderModal'
import {groupByStatus} from './groupByStatus'

type Props = {
  route: {params: {assetId: number}}
  navigation: Navigation & {goBack: () => void}
}

/** The screen with all work orders of one asset. */
export function AssetWorkOrders({route, navigation}: Props) {
  const {assetId} = route.params
  const dispatch = useAppDispatch()
  const asset = useAppSelector(({assets}) => assets.assets[assetId])
  const [isAdding, setIsAdding] = useState(false)

  const {workOrders, isLoading, hasFailed, isOutdated, reload} = useWorkOrderRows(
    [LIST.ofAsset, assetId],
    async isRefreshing =>
      sortWorkOrdersByDate(await dispatch(fetchWorkOrders({asset_id: assetId}, isRefreshing))),
  )
  useFocusEffect(useCallback(() => void reload(), [reload]))

  return (
    <>
      <ScreenHeader
        title="Work Orders"
        navigation={navigation}
        action={{title: 'New', onPress: () => setIsAdding(true)}}
      />
      <WorkOrdersList
        workOrders={workOrders}
        isLoading={isLoading}
        hasFailed={hasFailed}
        isOutdated={isOutdated}
        getWorkOrders={reload}
        branchSelected
        emptyText="There are no available work orders."
        groupBy={groupByStatus}
        onWorkOrderPress={useOpenRow(navigation)}
      />
      {isAdding && (
        <AddWorkOrderModal
          isVisible
          close={() => setIsAdding(false)}
          navigation={navigation}
          defaultAsset={asset}
        />
      )}
    </>
  )
}
