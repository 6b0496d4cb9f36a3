import {createBottomTabNavigator} from '@react-navigation/bottom-tabs'
import {Platform} from 'react-native'
import {Text} from 'react-native-paper'
import {SafeAreaView} from 'react-native-safe-area-context'
import {styled} from 'styled-components/native'

import {inScreenBoundary} from '@/components/ScreenBoundary'
import {Home5LineIcon, MenuLineIcon, SearchLineIcon} from '@/ui-kit/icons/iconKit'
import {useInsets} from '@/ui-kit/insets'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {MenuStack} from './MenuStack'

const Tab = createBottomTabNavigator()

const StyledViewTab = styled(SafeAreaView)`
  flex: 1;
  align-items: center;
  justify-content: center;
`
const titled = (title: string) => () => (
  <StyledViewTab>
    <Text variant="titleLarge">{title}</Text>
  </StyledViewTab>
)
const Home = titled('Home')
const Search = titled('Search')

/** Keeps the tabs above the buttons of Android, which lie over the app. On iPhones, the bar is high enough. */
const barAbove = (bottom: number) =>
  Platform.select({
    ios: {height: 85, paddingTop: 5, paddingBottom: 30},
    default: {height: 60 + bottom, paddingTop: 5, paddingBottom: 10 + bottom},
  })

// The bar is lower outside iOS. Lower icons leave enough room for the labels.
const ICON = Platform.select({ios: undefined, default: {height: 22}})

const iconOf =
  (Glyph: typeof Home5LineIcon) =>
  ({size, color}: {size: number; color: string}) => <Glyph width={size} height={size} fill={color} />

/** The new navigation of the app: tabs at the bottom instead of the drawer. */
export function AppTabs() {
  const {colors, fonts} = useAppTheme()
  const {bottom} = useInsets()
  return (
    <Tab.Navigator
      screenLayout={inScreenBoundary}
      screenOptions={{
        headerShown: false,
        tabBarStyle: barAbove(bottom),
        tabBarIconStyle: ICON,
        tabBarActiveTintColor: colors.primary,
        tabBarInactiveTintColor: colors.onSurfaceDisabled,
        tabBarLabelStyle: {fontFamily: fonts.bodyMedium.fontFamily},
      }}
    >
      <Tab.Screen name="Home" component={Home} options={{tabBarIcon: iconOf(Home5LineIcon)}} />
      <Tab.Screen name="Search" component={Search} options={{tabBarIcon: iconOf(SearchLineIcon)}} />
      <Tab.Screen
        name="MenuStack"
        component={MenuStack}
        options={{tabBarLabel: 'Menu', tabBarIcon: iconOf(MenuLineIcon)}}
      />
    </Tab.Navigator>
  )
}
