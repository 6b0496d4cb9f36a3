import type {NativeStackScreenProps} from '@react-navigation/native-stack'
import {useCallback} from 'react'

import {WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import {AnalyticsEventCatalog} from '@/app/analytics/AnalyticsEventCatalog'

import {canOpenWorkOrders, openWorkOrder} from '../openWorkOrder'
import type {InspectionsRoutes} from './InspectionsStack'
import WorkOrdersContainerWithBranches from './WorkOrdersContainer'

// eslint-disable-next-line @typescript-eslint/no-require-imports -- loaded when it is first opened
const getAddInspectionModal = () => require('./AddInspectionModal').AddInspectionModal

type Props = NativeStackScreenProps<InspectionsRoutes, 'Inspections'>

export function InspectionsContainer({navigation}: Props) {
  const onInspectionPress = useCallback(
    ({id}: {id: number}) => {
      AnalyticsEventCatalog.events.inspections.touchInspection({workorder_id: id})
      openWorkOrder(navigation, id)
    },
    [navigation],
  )
  return (
    <WorkOrdersContainerWithBranches
      allSegmentLabel="Inspections"
      workOrderTypeId={WORK_ORDER_TYPE_ID.inspection}
      getModalComponent={getAddInspectionModal}
      navigation={navigation}
      onWorkOrderPress={canOpenWorkOrders(navigation) ? onInspectionPress : undefined}
    />
  )
}
