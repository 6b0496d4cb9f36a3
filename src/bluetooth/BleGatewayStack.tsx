import {createStack} from '@/components/createStack'
import {DashboardBackButton} from '@/components/DashboardBackButton'

import {BleGateway} from './BleGateway'

const Stack = createStack<{BleGateway: undefined}>()

export const BleGatewayStack = () => (
  <Stack.Navigator screenOptions={{headerLeft: () => <DashboardBackButton />}}>
    <Stack.Screen name="BleGateway" component={BleGateway} options={{title: 'Bluetooth Gateway'}} />
  </Stack.Navigator>
)
