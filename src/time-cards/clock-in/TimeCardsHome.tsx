import type {NativeStackScreenProps} from '@react-navigation/native-stack'
import {ScrollView, View} from 'react-native'

import {heapEvent} from '@/analytics/heapEvent'
import {useOneAtATime} from '@/components/useOneAtATime'
import {RefreshControl} from '@/platform/RefreshControl'
import {COLUMN} from '@/ui-kit/column'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'

import {NavigationButton} from '../kit/NavigationButton'
import {reloadAll} from '../queryClient'
import {TIME_CARDS_ALL_PAY_PERIODS, type TimeCardsRoutes} from '../routes'
import {CurrentWork} from './CurrentWork'
import {EventsProvider} from './EventsProvider'
import {PunchCard} from './PunchCard'
import {Schedule} from './Schedule'
import {Status} from './Status'
import {useFreshTime} from './useFreshTime'

/** The page on which the user clocks in and out. */
export function TimeCardsHome({navigation}: NativeStackScreenProps<TimeCardsRoutes, 'TimeCard'>) {
  const styles = useStyles()
  const {primary} = useSurface()
  const {isRunning: isRefreshing, run} = useOneAtATime({savesNothing: true})
  useFreshTime()

  const openPayPeriods = () => {
    heapEvent('AmbrelApp - Clock In Page - Click - My Time Cards')
    navigation.navigate(TIME_CARDS_ALL_PAY_PERIODS)
  }
  return (
    <EventsProvider>
      <View style={styles.header}>
        <Schedule />
        <Status />
      </View>
      <ScrollView
        style={styles.page}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
        refreshControl={
          <RefreshControl refreshing={isRefreshing} onRefresh={() => void run(reloadAll)} color={primary} />
        }
      >
        <PunchCard />
        <CurrentWork />
        <NavigationButton title="My Time Cards" onPress={openPayPeriods} />
      </ScrollView>
    </EventsProvider>
  )
}

const useStyles = surfaceStyles(colors => ({
  // The status bar reaches over the header's lower edge, so the header must lie above the page.
  header: {
    zIndex: 1,
    paddingTop: 8,
    borderBottomWidth: 1,
    borderBottomColor: colors.border,
    backgroundColor: colors.primaryBackground,
  },
  page: {flex: 1},
  content: {...COLUMN, paddingTop: 8, paddingBottom: 96},
}))
