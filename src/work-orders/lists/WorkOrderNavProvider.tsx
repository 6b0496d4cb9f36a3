import type {NativeStackScreenProps} from '@react-navigation/native-stack'
import {useCallback} from 'react'

import {WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import {AnalyticsEventCatalog} from '@/app/analytics/AnalyticsEventCatalog'

import {canOpenWorkOrders, openWorkOrder} from '../openWorkOrder'
import WorkOrdersContainerWithBranches from './WorkOrdersContainer'
import type {WorkOrdersRoutes} from './WorkOrdersStack'

// eslint-disable-next-line @typescript-eslint/no-require-imports -- loaded when it is first opened
const getAddWorkOrderModal = () => require('../creation/AddWorkOrderModal').AddWorkOrderModal

type Props = NativeStackScreenProps<WorkOrdersRoutes, 'WorkOrders'>

export function WorkOrderNavProvider({navigation}: Props) {
  const onWorkOrderPress = useCallback(
    ({id}: {id: number}) => {
      AnalyticsEventCatalog.events.workOrders.touchWorkOrder({workorder_id: id})
      openWorkOrder(navigation, id)
    },
    [navigation],
  )
  return (
    <WorkOrdersContainerWithBranches
      workOrderTypeId={WORK_ORDER_TYPE_ID.workOrder}
      getModalComponent={getAddWorkOrderModal}
      navigation={navigation}
      onWorkOrderPress={canOpenWorkOrders(navigation) ? onWorkOrderPress : undefined}
    />
  )
}
