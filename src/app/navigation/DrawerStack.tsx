/* eslint-disable @typescript-eslint/no-require-imports -- the dashboard is loaded when it is first shown */
import {createDrawerNavigator} from '@react-navigation/drawer'
import {
  getFocusedRouteNameFromRoute,
  type ParamListBase,
  type RouteProp,
  useNavigationState,
} from '@react-navigation/native'
import type {ReactElement} from 'react'
import {Platform} from 'react-native'

import {useCheckForAppUpdate} from '@/app/updates/useCheckForAppUpdate'
import {FindAssetModal} from '@/assets/find-asset/FindAssetModal'
import {DashboardBackButton} from '@/components/DashboardBackButton'
import {inScreenBoundary} from '@/components/ScreenBoundary'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {CustomDrawerContent} from './drawer/CustomDrawerContent'
import {DrawerHeaderLeftIcon} from './drawer/DrawerHeaderLeftIcon'
import {DrawerLabel} from './drawer/DrawerLabel'
import {resetScreensOnBlur} from './drawer/resetScreensOnBlur'
import {sendDrawerItemEvent} from './drawer/sendDrawerItemEvent'
import {featuresIn} from './features'

const Drawer = createDrawerNavigator()

/** Removes a screen as soon as the drawer shows another one, so that it starts fresh each time it is opened. */
function WhileSelected({route, children}: {route: RouteProp<ParamListBase>; children: ReactElement}) {
  const isSelected = useNavigationState(({routes, index}) => routes[index].key === route.key)
  return isSelected ? children : null
}

/** Whether the area shows another screen of its stack than the first one. */
const canGoBackIn = (area: RouteProp<ParamListBase>, firstScreen?: string) =>
  (getFocusedRouteNameFromRoute(area) ?? firstScreen) !== firstScreen

export function DrawerStack() {
  const {colors, fonts} = useAppTheme()
  const {data: update} = useCheckForAppUpdate()
  const badges: Record<string, number> = {Account: update?.pending ? 1 : 0}

  return (
    <Drawer.Navigator
      backBehavior="firstRoute"
      UNSTABLE_router={resetScreensOnBlur}
      drawerContent={props => <CustomDrawerContent {...props} />}
      screenLayout={inScreenBoundary}
      screenListeners={{drawerItemPress: ({target}) => sendDrawerItemEvent(target)}}
      screenOptions={{
        headerTitleStyle: fonts.titleLarge,
        headerTintColor: colors.onBackground,
        drawerLabelStyle: {fontSize: fonts.bodyLarge.fontSize},
      }}
    >
      <Drawer.Screen
        name="Dashboard"
        getComponent={() => require('@/app/dashboard/Dashboard').Dashboard}
        layout={({route, children}) => (
          <WhileSelected route={route}>{inScreenBoundary({children})}</WhileSelected>
        )}
        options={({navigation}) => ({
          title: 'Dashboard',
          headerLeft: () => <DrawerHeaderLeftIcon onPress={navigation.toggleDrawer} />,
          headerRight: () => <FindAssetModal />,
        })}
      />
      {featuresIn('drawer').map(({route, title = route, screen, load}) => (
        <Drawer.Screen
          key={route}
          name={route}
          getComponent={load}
          options={({route: opened}) => ({
            title,
            headerShown: !screen,
            headerLeft: () => <DashboardBackButton />,
            drawerLabel: ({color}) => <DrawerLabel title={title} badgeCount={badges[route]} color={color} />,
            // On an iPhone, a swipe from the edge goes back. The drawer would take it.
            ...(Platform.OS === 'ios' && canGoBackIn(opened, screen) && {swipeEnabled: false}),
          })}
        />
      ))}
    </Drawer.Navigator>
  )
}
