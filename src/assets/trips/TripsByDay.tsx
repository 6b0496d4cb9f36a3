import {memo, useCallback, useState} from 'react'
import {FlatList, StyleSheet, View, type ViewToken} from 'react-native'

import type {TripRecord} from '@/api-types/trips'
import {Notice} from '@/components/Notice'
import {TryAgain} from '@/components/TryAgain'
import {useAppSelector} from '@/store/hooks'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {formatDayMonthYear} from '@/utils/dates'

import {MapScreen} from './MapScreen'
import type {TripScreenProps} from './routes'
import {createTimelineFromIncidents} from './timeline'
import {getPath, getTimecardForAssetByDate} from './tripRules'
import {TripsLink} from './TripsLink'
import {TripsByDayLoading} from './TripsLoading'
import {TripsMap} from './TripsMap'
import {TripTimeline} from './TripTimeline'
import {useTripsOfDay} from './useTripsOfDay'

/** The screen with the trips of one day. The map shows the trip that is at the top of the list. */
export function TripsByDay({navigation, route}: TripScreenProps<'TripsByDay'>) {
  const {assetId, timecardDate} = route.params
  const {trips, isLoading, hasFailed, reload} = useTripsOfDay(assetId, timecardDate)
  const timecards = useAppSelector(state => state.timecards.timecards[assetId])
  const timecard = getTimecardForAssetByDate(timecards ?? [], timecardDate)

  const [topTripId, setTopTripId] = useState<number>()
  const shown = trips.find(({trip_id}) => trip_id === topTripId) ?? trips.at(0)

  const openTrip = useCallback(
    (tripId: number) => navigation.navigate('TripDetails', {assetId, tripId}),
    [navigation, assetId],
  )
  const drawMissing = () => {
    if (isLoading) return <TripsByDayLoading />
    if (hasFailed) return <TryAgain text="The trips could not be loaded." onPress={() => void reload()} />
    return <Notice text="No trips on this day." />
  }
  return (
    <MapScreen
      title={formatDayMonthYear(timecardDate)}
      navigation={navigation}
      share={70}
      top={
        shown && (
          <>
            <TripsMap trips={[getPath(shown)]} />
            {timecard && <TripsLink timecard={timecard} />}
          </>
        )
      }
    >
      {shown ? (
        <TripList trips={trips} shownTripId={shown.trip_id} onReachTop={setTopTripId} onOpen={openTrip} />
      ) : (
        drawMissing()
      )}
    </MapScreen>
  )
}

type ListProps = {
  trips: TripRecord[]
  shownTripId: number
  onReachTop: (tripId: number) => void
  onOpen: (tripId: number) => void
}

/** A trip counts as visible if the whole trip is visible, or if it fills 80% of the list. */
const VIEWABILITY = {viewAreaCoveragePercentThreshold: 80}
const USUAL_ROW_HEIGHT = 133
const UNDER_HOME_BUTTON = 100

function TripList({trips, shownTripId, onReachTop, onOpen}: ListProps) {
  const [height, setHeight] = useState(0)
  const followList = useCallback(
    ({viewableItems: [top]}: {viewableItems: ViewToken<TripRecord>[]}) => top && onReachTop(top.item.trip_id),
    [onReachTop],
  )
  return (
    <FlatList
      data={trips}
      keyExtractor={({trip_id}) => String(trip_id)}
      renderItem={({item}) => <Trip trip={item} isShown={item.trip_id === shownTripId} onOpen={onOpen} />}
      extraData={shownTripId}
      initialNumToRender={5}
      viewabilityConfig={VIEWABILITY}
      onViewableItemsChanged={followList}
      onLayout={({nativeEvent}) => setHeight(nativeEvent.layout.height)}
      // Leaves room to scroll even the last trip to the top, because the map shows the trip at the top.
      contentContainerStyle={{paddingBottom: Math.max(height - USUAL_ROW_HEIGHT, UNDER_HOME_BUTTON)}}
    />
  )
}

type TripProps = {trip: TripRecord; isShown: boolean; onOpen: (tripId: number) => void}

const Trip = memo(function Trip({trip, isShown, onOpen}: TripProps) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.trip, {borderLeftColor: isShown ? colors.primary : 'transparent'}]}>
      <TripTimeline incidents={createTimelineFromIncidents(trip)} onPress={() => onOpen(trip.trip_id)} />
    </View>
  )
})

const styles = StyleSheet.create({trip: {borderLeftWidth: 4}})
