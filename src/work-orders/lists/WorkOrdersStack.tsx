import {createNativeStackNavigator} from '@react-navigation/native-stack'

import type {WorkOrdersRoutes} from './routes'
import {WorkOrderNavProvider} from './WorkOrderNavProvider'

const Stack = createNativeStackNavigator<WorkOrdersRoutes>()

export function WorkOrdersStack() {
  return (
    <Stack.Navigator screenOptions={{headerShown: false}}>
      <Stack.Screen name="WorkOrders" component={WorkOrderNavProvider} />
    </Stack.Navigator>
  )
}
