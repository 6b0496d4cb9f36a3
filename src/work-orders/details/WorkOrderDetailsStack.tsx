import {createStack} from '@/components/createStack'

import type {InspectionCompleteParams} from '../completion/InspectionComplete'
import {InspectionCompleteLocationWrapper} from '../completion/InspectionCompleteLocationWrapper'

export type WorkOrderDetailsRoutes = {InspectionComplete: InspectionCompleteParams}

const Stack = createStack<WorkOrderDetailsRoutes>()

export function WorkOrderDetailsStack() {
  return (
    <Stack.Navigator screenOptions={{headerShown: false}}>
      <Stack.Screen
        name="InspectionComplete"
        component={InspectionCompleteLocationWrapper}
        // Another inspection gets a screen of its own: what was entered for one must never close another.
        getId={({params}) => String(params.workOrderId)}
      />
    </Stack.Navigator>
  )
}
