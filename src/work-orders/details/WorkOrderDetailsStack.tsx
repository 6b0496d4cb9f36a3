/* eslint-disable @typescript-eslint/no-require-imports -- each screen is loaded when its route is first opened */
import {createStack} from '@/components/createStack'

import type {WorkOrderDetailsRoutes} from './routes'
import {WorkOrderDetails} from './WorkOrderDetails'

const Stack = createStack<WorkOrderDetailsRoutes>()

/** Each work order has only one screen in the stack, whether its id is a number or a text. */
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
        // Each inspection has its own screen. What the user enters for one inspection must never complete another.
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
