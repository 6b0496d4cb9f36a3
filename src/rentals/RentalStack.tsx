/* eslint-disable @typescript-eslint/no-require-imports -- each screen is loaded when its route is first opened */
import {createStack} from '@/components/createStack'

import type {RentalRoutes} from './routes'

const Stack = createStack<RentalRoutes>()

/** Makes sure that a rental has only one screen in the stack. Its id may come as a number or as text. */
const byRental = ({params}: {params: RentalRoutes['RentalDetails']}) => String(params.rentalId)

export function RentalStack() {
  return (
    <Stack.Navigator screenOptions={{headerShown: false}}>
      <Stack.Screen name="RentalList" getComponent={() => require('./RentalContainer').RentalContainer} />
      <Stack.Screen
        name="RentalDetails"
        getComponent={() => require('./details/RentalDetails').RentalDetails}
        getId={byRental}
      />
    </Stack.Navigator>
  )
}
