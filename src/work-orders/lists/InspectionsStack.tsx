import {createNativeStackNavigator} from '@react-navigation/native-stack'

import {InspectionsContainer} from './InspectionsContainer'
import type {InspectionsRoutes} from './routes'

const Stack = createNativeStackNavigator<InspectionsRoutes>()

export function InspectionsStack() {
  return (
    <Stack.Navigator screenOptions={{headerShown: false}}>
      <Stack.Screen name="Inspections" component={InspectionsContainer} />
    </Stack.Navigator>
  )
}
