import {createStack} from '@/components/createStack'

import {InspectionsContainer} from './InspectionsContainer'
import type {InspectionsRoutes} from './routes'

const Stack = createStack<InspectionsRoutes>()

export function InspectionsStack() {
  return (
    <Stack.Navigator screenOptions={{headerShown: false}}>
      <Stack.Screen name="Inspections" component={InspectionsContainer} />
    </Stack.Navigator>
  )
}
