import {createNativeStackNavigator} from '@react-navigation/native-stack'

import {WorkOrderNavProvider} from './WorkOrderNavProvider'

export type WorkOrdersRoutes = {WorkOrders: undefined}

const Stack = createNativeStackNavigator<WorkOrdersRoutes>()

export function WorkOrdersStack() {
  return (
    <Stack.Navigator screenOptions={{headerShown: false}}>
      <Stack.Screen name="WorkOrders" component={WorkOrderNavProvider} />
    </Stack.Navigator>
  )
}
