import type {DrawerNavigationProp} from '@react-navigation/drawer'
import type {ParamListBase} from '@react-navigation/native'
import Animated, {SlideInLeft} from 'react-native-reanimated'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {type Feature, FEATURES} from '@/app/navigation/features'
import {PushNotificationsService} from '@/app/push/PushNotificationsService'
import {openImprovementSurvey} from '@/app/support/openMessaging'
import {Icon} from '@/components/Icon'
import {useLaunchDarklyContext} from '@/flags/LaunchDarklyProvider'
import {useUserPreferences} from '@/time-cards/queries/userPreferences'
import {useInsets} from '@/ui-kit/insets'

import {
  StyledImageBackground,
  StyledListItem,
  StyledListItemSurface,
  StyledScrollView,
  StyledSuggestAnImprovementButton,
} from './Dashboard.styles'
import {StoreVersionSnackbar} from './StoreVersionSnackbar'
import {usePreloads} from './usePreloads'

type Props = {navigation: DrawerNavigationProp<ParamListBase>}

function suggestAnImprovement() {
  AnalyticsEventCatalog.events.dashboard.touchSuggestAnImprovement()
  void openImprovementSurvey()
}

/** The first screen after the sign-in. It has one tile for each area of the app. */
export function Dashboard({navigation}: Props) {
  const {flags} = useLaunchDarklyContext()
  const {bottom} = useInsets()
  usePreloads()

  const {data} = useUserPreferences()
  const circumstances = {flags, timeTracking: data?.preferences}

  const tiles = FEATURES.filter(({tile}) => tile && (tile.isShown?.(circumstances) ?? true))

  const open = ({route, screen, tile}: Feature) => {
    tile?.sendTouch?.()
    navigation.navigate(route, screen ? {screen, pop: true} : undefined)
  }
  return (
    <StyledImageBackground source={require('@/resources/img/bucket_dump_truck.webp')} resizeMode="cover">
      <PushNotificationsService />
      <Animated.View entering={SlideInLeft.duration(300)} style={{flex: 1, paddingBottom: bottom}}>
        <StyledScrollView>
          {tiles.map(feature => (
            <StyledListItemSurface key={feature.route} elevation={2}>
              <StyledListItem
                title={feature.title}
                onPress={() => open(feature)}
                right={() => <Icon name="ri-arrow-right-s-line" size={24} />}
                testID={`dashboard-tile-${feature.title?.toLowerCase().replaceAll(' ', '-')}`}
              />
            </StyledListItemSurface>
          ))}
          <StyledSuggestAnImprovementButton
            mode="contained"
            onPress={suggestAnImprovement}
            testID="dashboard-suggest-an-improvement"
          >
            Suggest an Improvement
          </StyledSuggestAnImprovementButton>
        </StyledScrollView>
      </Animated.View>
      <StoreVersionSnackbar />
    </StyledImageBackground>
  )
}
