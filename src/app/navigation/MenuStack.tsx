import {createNativeStackNavigator} from '@react-navigation/native-stack'

import {Menu} from '@/app/menu/Menu'

import {DashboardBackButton} from './DashboardBackButton'
import {featuresIn} from './features'

const Stack = createNativeStackNavigator()

/** The menu, and above it the same areas as in the drawer. */
export function MenuStack() {
  return (
    <Stack.Navigator initialRouteName="Menu">
      <Stack.Screen name="Menu" component={Menu} options={{title: 'Menu'}} />
      {featuresIn('drawer').map(({route, title, screen, load}) => (
        <Stack.Screen
          key={route}
          name={route}
          getComponent={load}
          options={{title, headerShown: !screen, headerLeft: () => <DashboardBackButton />}}
        />
      ))}
    </Stack.Navigator>
  )
}
