import {createStack} from '@/components/createStack'

import {DrawerStack} from './DrawerStack'
import {FEATURES} from './features'

const Stack = createStack()

export function RootStack() {
  return (
    <Stack.Navigator screenOptions={{headerShown: false, gestureEnabled: false}}>
      <Stack.Screen name="DrawerStack" component={DrawerStack} options={{animation: 'none'}} />
      {FEATURES.filter(({place, notifiedScreens}) => place === 'root' || notifiedScreens).map(
        ({route, load}) => (
          <Stack.Screen key={route} name={route} getComponent={load} />
        ),
      )}
    </Stack.Navigator>
  )
}
