import {Menu} from '@/app/menu/Menu'
import {createStack} from '@/components/createStack'
import {DashboardBackButton} from '@/components/DashboardBackButton'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {featuresIn} from './features'

const Stack = createStack()

/** The menu, and all areas of the drawer, which open above the menu. */
export function MenuStack() {
  const {fonts} = useAppTheme()
  return (
    <Stack.Navigator
      initialRouteName="Menu"
      screenOptions={{headerTitleStyle: fonts.titleLarge, headerLeft: () => <DashboardBackButton />}}
    >
      <Stack.Screen name="Menu" component={Menu} options={{title: 'Menu', headerLeft: () => null}} />
      {featuresIn('drawer').map(({route, title, screen, load}) => (
        <Stack.Screen key={route} name={route} getComponent={load} options={{title, headerShown: !screen}} />
      ))}
    </Stack.Navigator>
  )
}
