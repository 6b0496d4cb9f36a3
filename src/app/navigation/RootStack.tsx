/* eslint-disable @typescript-eslint/no-require-imports -- what lies behind the login is loaded after it */
import {Login} from '@/app/login/Login'
import {createStack} from '@/components/createStack'

import {FEATURES} from './features'

const Stack = createStack()

export function RootStack() {
  return (
    <Stack.Navigator initialRouteName="Login" screenOptions={{headerShown: false, gestureEnabled: false}}>
      <Stack.Screen name="Login" component={Login} />
      <Stack.Screen
        name="DrawerStack"
        getComponent={() => require('./DrawerStack').DrawerStack}
        options={{animation: 'none'}}
      />
      {FEATURES.filter(({place, notifiedScreens}) => place === 'root' || notifiedScreens).map(
        ({route, load}) => (
          <Stack.Screen key={route} name={route} getComponent={load} />
        ),
      )}
    </Stack.Navigator>
  )
}
