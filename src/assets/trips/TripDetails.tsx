import {ScrollView, StyleSheet, View} from 'react-native'
import {Text} from 'react-native-paper'

import {rebuild, tripSchema} from '@/api/resources/schemas'
import type {TripRecord} from '@/api-types/trips'
import {Notice} from '@/components/Notice'
import {useAppSelector} from '@/store/hooks'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {formatTime} from '@/utils/dates'
import {formatDate} from '@/utils/LocaleSettings'
import {localizeUnit, Units} from '@/utils/units'

import {MapScreen} from './MapScreen'
import type {TripScreenProps} from './routes'
import {createTimelineFromIncidents} from './timeline'
import {getPath} from './tripRules'
import {TripsMap} from './TripsMap'
import {TripTimeline} from './TripTimeline'

/** The screen of one trip: its path on the map, and everything that happened on it. */
export function TripDetails({navigation, route}: TripScreenProps<'TripDetails'>) {
  const tables = useAppSelector(({trips}) => trips.trips)
  const trip = rebuild(route.params.tripId, tripSchema, tables)
  return (
    <MapScreen
      title="Trip Details"
      navigation={navigation}
      share={45}
      top={
        trip && (
          <>
            <TripsMap trips={[getPath(trip)]} incidents={trip.incidents} />
            <Header trip={trip} />
          </>
        )
      }
    >
      {trip ? (
        <ScrollView contentContainerStyle={styles.timeline}>
          <TripTimeline incidents={createTimelineFromIncidents(trip)} showDetails />
        </ScrollView>
      ) : (
        <Notice text="This trip is no longer available." />
      )}
    </MapScreen>
  )
}

const DAY: Intl.DateTimeFormatOptions = {day: '2-digit', weekday: 'long', month: 'short'}

/** "62m 5s" */
function writeDuration(seconds = 0) {
  const minutes = Math.floor(seconds / 60)
  return `${minutes > 0 ? `${minutes}m ` : ''}${seconds % 60}s`
}

/** "12.3 mi" */
function writeDistance(miles = 0) {
  const {value, unit} = localizeUnit(Units.MILE, miles)
  return `${Number(value.toFixed(2))} ${unit}`
}

function Header({trip}: {trip: TripRecord}) {
  const {start_timestamp, end_timestamp, trip_distance_miles, trip_time_seconds} = trip
  return (
    <View style={styles.header}>
      <View style={styles.when}>
        <Text variant="titleSmall">{formatDate(start_timestamp, DAY).toUpperCase()}</Text>
        <Text>{`${formatTime(start_timestamp) ?? ''} - ${formatTime(end_timestamp) ?? ''}`}</Text>
      </View>
      <DefinitionListItem label="Distance" value={writeDistance(trip_distance_miles)} />
      <DefinitionListItem label="Duration" value={writeDuration(trip_time_seconds)} />
    </View>
  )
}

function DefinitionListItem({label, value}: {label: string; value: string}) {
  const {colors} = useAppTheme()
  return (
    <View>
      <Text variant="bodySmall" style={{color: colors.onSurfaceVariant}}>
        {label}
      </Text>
      <Text>{value}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  timeline: {paddingBottom: 100}, // so that the home button doesn't cover the end
  header: {flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 16, paddingVertical: 12},
  when: {flex: 1},
})
