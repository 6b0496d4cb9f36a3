import {createStack} from '@/components/createStack'

import type {WorkOrdersRoutes} from './routes'
import {WorkOrderNavProvider} from './WorkOrderNavProvider'

const Stack = createStack<WorkOrdersRoutes>()

export function WorkOrdersStack() {
  return (
    <Stack.Navigator screenOptions={{headerShown: false}}>
      <Stack.Screen name="WorkOrders" component={WorkOrderNavProvider} />
    </Stack.Navigator>
  )
}
