import {createStack} from '@/components/createStack'
import {useHeaderOptions} from '@/components/useHeaderOptions'

import {BleGateway} from './BleGateway'

const Stack = createStack<{BleGateway: undefined}>()

export const BleGatewayStack = () => (
  <Stack.Navigator screenOptions={useHeaderOptions()}>
    <Stack.Screen name="BleGateway" component={BleGateway} options={{title: 'Bluetooth Gateway'}} />
  </Stack.Navigator>
)
