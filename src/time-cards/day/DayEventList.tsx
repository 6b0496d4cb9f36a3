import {ActivityIndicator, Text, View} from 'react-native'

import {LineTryAgain} from '@/components/LineTryAgain'
import {Notice} from '@/components/Notice'
import {TryAgain} from '@/components/TryAgain'
import {Skeleton} from '@/ui-kit/Skeleton'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {useCompanyPreferences} from '../queries/work'
import {retryFailed} from '../queryClient'
import {type DayEvent, groupByEventType} from './dayEvents'
import {EventLog} from './EventLog'
import {TerminationBanner} from './TerminationBanner'
import {useDayEntries} from './useDayEntries'

type Props = {
  /** The instant at which the day begins. */
  startDate: string
  onEventPress: (event: DayEvent) => void
}

/** The log of a day: when the user was on the clock, and what they worked on. */
export function DayEventList({startDate, onEventPress}: Props) {
  const styles = useStyles()
  const {primary} = useSurface()
  const {data: entries, isError, isFetching} = useDayEntries(startDate)
  const {data: preferences, isLoading: arePreferencesLoading} = useCompanyPreferences()

  const drawEvents = () => {
    if (!entries && isError)
      return <TryAgain text="The time of this day could not be loaded." onPress={() => void retryFailed()} />
    // The preferences tell how the company writes its work codes.
    if (!entries || arePreferencesLoading) return [0, 1, 2].map(event => <EventSkeleton key={event} />)
    if (entries.length === 0) return <Notice text="No time entries" />
    return groupByEventType(entries).map(event => (
      <EventLog
        key={event.entry_id}
        event={event}
        startDate={startDate}
        isUsingJoinedCodes={preferences?.joined_codes ?? false}
        onEventPress={onEventPress}
      />
    ))
  }
  return (
    <View testID="day event list">
      <View style={styles.header}>
        <Text style={styles.title}>Time</Text>
        <Text style={[styles.title, styles.rule]}>Description</Text>
        {/* On a slow connection, the entries below may not show the user's last change yet. */}
        {entries && isFetching && (
          <ActivityIndicator style={styles.spinner} color={primary} accessibilityLabel="Refreshing" />
        )}
      </View>
      {entries?.some(({needs_revision}) => needs_revision) && <TerminationBanner />}
      {entries && isError && (
        <LineTryAgain
          text="The time of this day could not be refreshed."
          onPress={() => void retryFailed()}
        />
      )}
      {drawEvents()}
    </View>
  )
}

function EventSkeleton() {
  const styles = useStyles()
  return (
    <View style={styles.skeleton}>
      {[0, 1].map(half => (
        <View key={half} style={styles.half}>
          <Skeleton shape="circle" borderRadius={16} width={32} height={32} />
          <Skeleton size="large" height={12} />
        </View>
      ))}
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  header: {
    flexDirection: 'row',
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: colors.border,
  },
  title: {...typography.textS, ...typography.semiBold, flex: 1, padding: 10, color: colors.text},
  rule: {borderLeftWidth: 1, borderLeftColor: colors.border},
  spinner: {position: 'absolute', top: 0, bottom: 0, right: 10},
  skeleton: {flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: colors.border},
  half: {flex: 1, gap: 8, padding: 10},
}))
