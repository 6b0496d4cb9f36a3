import type {NativeStackScreenProps} from '@react-navigation/native-stack'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import {useOpenRow} from '@/components/openWorkOrder'
import WorkOrdersContainerWithBranches from '@/components/work-order-list/WorkOrdersContainer'

import type {WorkOrdersRoutes} from './routes'

// eslint-disable-next-line @typescript-eslint/no-require-imports -- loaded when it is first opened
const getAddWorkOrderModal = () => require('../creation/AddWorkOrderModal').AddWorkOrderModal

type Props = NativeStackScreenProps<WorkOrdersRoutes, 'WorkOrders'>

export function WorkOrderNavProvider({navigation}: Props) {
  const onWorkOrderPress = useOpenRow(navigation, AnalyticsEventCatalog.events.workOrders.touchWorkOrder)
  return (
    <WorkOrdersContainerWithBranches
      workOrderTypeId={WORK_ORDER_TYPE_ID.workOrder}
      getModalComponent={getAddWorkOrderModal}
      navigation={navigation}
      onWorkOrderPress={onWorkOrderPress}
    />
  )
}
