/* eslint-disable @typescript-eslint/no-require-imports -- each screen is loaded when its route is first opened */
import {createStack} from '@/components/createStack'

import type {WorkOrderDetailsRoutes} from './routes'
import {WorkOrderDetails} from './WorkOrderDetails'

const Stack = createStack<WorkOrderDetailsRoutes>()

/** One work order has one screen in the stack, whichever form its id came in. */
const byWorkOrder = ({params}: {params: {workOrderId: number | string}}) => String(params.workOrderId)

export function WorkOrderDetailsStack() {
  return (
    <Stack.Navigator screenOptions={{headerShown: false}}>
      <Stack.Screen name="WorkOrderDetailsRedesign" component={WorkOrderDetails} getId={byWorkOrder} />
      <Stack.Screen
        name="WorkOrderEditDescription"
        getComponent={() => require('./WorkOrderEditDescription').WorkOrderEditDescription}
        getId={byWorkOrder}
      />
      <Stack.Screen
        name="InspectionComplete"
        getComponent={() =>
          require('../completion/InspectionCompleteLocationWrapper').InspectionCompleteLocationWrapper
        }
        // Another inspection gets a screen of its own: what was entered for one must never close another.
        getId={byWorkOrder}
      />
      <Stack.Screen
        name="WorkOrderKnowledgeBase"
        getComponent={() => require('./knowledge-base/KnowledgeBase').KnowledgeBase}
      />
      <Stack.Screen
        name="SimilarIssues"
        getComponent={() => require('./knowledge-base/SimilarIssues').SimilarIssues}
      />
      <Stack.Screen
        name="WorkOrderDetailsAssetMap"
        getComponent={() => require('./asset-map/AssetMapView').AssetMapView}
      />
      <Stack.Screen
        name="WorkOrderTransactionView"
        getComponent={() => require('@/inventory/transaction/TransactionView').TransactionView}
        getId={byWorkOrder}
      />
      <Stack.Screen
        name="WorkOrderTransactionAddPart"
        getComponent={() => require('@/inventory/TransactionAddPart').TransactionAddPart}
      />
      <Stack.Screen
        name="WorkOrderTransactionAddProviderPart"
        getComponent={() => require('@/inventory/TransactionAddProviderPart').TransactionAddProviderPart}
      />
      <Stack.Screen
        name="WorkOrderPartList"
        getComponent={() => require('@/inventory/WorkOrderPartsList').WorkOrderPartsList}
        getId={byWorkOrder}
      />
    </Stack.Navigator>
  )
}
