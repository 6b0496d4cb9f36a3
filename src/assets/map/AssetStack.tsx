import {createStack} from '@/components/createStack'

import {ConnectedAssetContainer} from './ConnectedAssetContainer'
import type {AssetRoutes} from './routes'

const Stack = createStack<AssetRoutes>()

export function AssetStack() {
  return (
    <Stack.Navigator screenOptions={{headerShown: false}}>
      <Stack.Screen name="Assets" component={ConnectedAssetContainer} />
    </Stack.Navigator>
  )
}
