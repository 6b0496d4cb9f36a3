import {NavigationContainer, NavigationIndependentTree} from '@react-navigation/native'
import {Text} from 'react-native-paper'

import {createStack} from '@/components/createStack'
import {guardLastPress} from '@/ui-kit/DoubleTapGuard'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {useNavigationTheme} from '@/ui-kit/theme/useNavigationTheme'

import {
  PaperHeader,
  PaperHeaderBackIcon,
  PaperHeaderButton,
  PaperHeaderCenter,
  PaperHeaderCloseIcon,
} from '../PaperHeader'
import {AssetFilterHome} from './AssetFilterHome'
import {AssetFilterItemPicker} from './AssetFilterItemPicker'
import {ASSET_FILTER_TYPES_MAP, FILTER_FACETS} from './facets'
import type {AssetFilterRoutes} from './routes'

const Stack = createStack<AssetFilterRoutes>()

const SIDE_WIDTH = 15

type Props = {
  /** How many filters have chosen values. */
  count: number
  onClose: () => void
}

/** The screens within the filter sheet. They have a navigation of their own, which is separate from the app's. */
export function AssetFilterStack({count, onClose}: Props) {
  const theme = useNavigationTheme()
  const {colors} = useAppTheme()
  return (
    <NavigationIndependentTree>
      <NavigationContainer theme={theme} documentTitle={{enabled: false}} onStateChange={guardLastPress}>
        <Stack.Navigator
          screenOptions={{animation: 'slide_from_right', contentStyle: {backgroundColor: colors.surface}}}
        >
          <Stack.Screen
            name="AssetFilterHome"
            component={AssetFilterHome}
            options={{
              header: () => (
                <AssetFilterHeader
                  title={`Filters ${count > 0 ? `(${count})` : ''}`}
                  iconType="close"
                  onBackPress={onClose}
                />
              ),
            }}
          />
          {FILTER_FACETS.map(facet => {
            const {route, pickerTitle} = ASSET_FILTER_TYPES_MAP[facet]
            return (
              <Stack.Screen
                key={route}
                name={route}
                component={AssetFilterItemPicker}
                initialParams={{activeFacet: facet}}
                options={({navigation}) => ({
                  header: () => <AssetFilterHeader title={pickerTitle} onBackPress={navigation.goBack} />,
                })}
              />
            )
          })}
        </Stack.Navigator>
      </NavigationContainer>
    </NavigationIndependentTree>
  )
}

type HeaderProps = {title: string; onBackPress: () => void; iconType?: 'back' | 'close'}

function AssetFilterHeader({title, onBackPress, iconType = 'back'}: HeaderProps) {
  const {colors} = useAppTheme()
  const isClose = iconType === 'close'
  const Icon = isClose ? PaperHeaderCloseIcon : PaperHeaderBackIcon
  return (
    <PaperHeader style={{backgroundColor: colors.surface}}>
      <PaperHeaderButton
        width={SIDE_WIDTH}
        onPress={onBackPress}
        accessibilityLabel={isClose ? 'Close' : 'Back'}
        testID="asset-filter-header-left-button"
      >
        <Icon testID={`asset-filter-header-${iconType}-icon`} />
      </PaperHeaderButton>
      <PaperHeaderCenter>
        <Text variant="titleMedium" accessibilityRole="header" style={{textAlign: 'center'}}>
          {title}
        </Text>
      </PaperHeaderCenter>
      <PaperHeaderButton width={SIDE_WIDTH} />
    </PaperHeader>
  )
}
