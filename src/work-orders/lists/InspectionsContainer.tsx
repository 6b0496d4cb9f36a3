import type {NativeStackScreenProps} from '@react-navigation/native-stack'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import {useOpenRow} from '@/components/openWorkOrder'
import WorkOrdersContainerWithBranches from '@/components/work-order-list/WorkOrdersContainer'

import type {InspectionsRoutes} from './routes'

// eslint-disable-next-line @typescript-eslint/no-require-imports -- loaded when it is first opened
const getAddInspectionModal = () => require('./AddInspectionModal').AddInspectionModal

type Props = NativeStackScreenProps<InspectionsRoutes, 'Inspections'>

export function InspectionsContainer({navigation}: Props) {
  const onInspectionPress = useOpenRow(navigation, AnalyticsEventCatalog.events.inspections.touchInspection)
  return (
    <WorkOrdersContainerWithBranches
      allSegmentLabel="Inspections"
      workOrderTypeId={WORK_ORDER_TYPE_ID.inspection}
      getModalComponent={getAddInspectionModal}
      navigation={navigation}
      onWorkOrderPress={onInspectionPress}
    />
  )
}
