import type {NativeStackScreenProps} from '@react-navigation/native-stack'
import {ScrollView, Text, View} from 'react-native'

import type {TimeCardEntry} from '@/api-types/time'
import {Icon} from '@/components/Icon'
import {Notice} from '@/components/Notice'
import {COLUMN} from '@/ui-kit/column'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import {isOff} from '../clockState'
import {getDateFromISO8601Day} from '../dates'
import {TimeCardLocation} from '../entry-form/TimeCardLocation'
import {
  TIME_ENTRY_REVISE_TIME_WORK_BUTTON_TITLE,
  TIME_ENTRY_REVISE_TIME_WORK_FORM_TITLE,
} from '../entry-form/titles'
import {useCompanyPreferences} from '../queries/work'
import {REVISION_STATUS_MESSAGE} from '../revisionMessages'
import {TIME_CARDS_DAY_PAGE, TIME_CARDS_TIME_PAGE, type TimeCardsRoutes} from '../routes'
import {AddTimeButton} from './AddTimeButton'
import {ChangeableDay} from './ChangeableDay'
import {createEvent, type DayEvent, formatActivityRange, generateDetailList} from './dayEvents'
import {DetailIcon} from './DetailIcon'
import {LogTimeSummary} from './LogTimeSummary'
import {RevisedBadge} from './RevisedBadge'
import {TerminationBanner} from './TerminationBanner'
import {useDayEntries} from './useDayEntries'

/** Returns the event as the server has it now. A colleague may have changed it, or a request whose answer got lost. */
function useFreshEvent({activities, ...entry}: DayEvent, startDate: string) {
  const {data: entries} = useDayEntries(startDate)
  const shown = activities ?? [entry]
  const found = entries?.filter(({entry_id}) => shown.some(activity => activity.entry_id === entry_id))
  const isGone = found?.length === 0
  return {event: createEvent(found && !isGone ? found : shown), isGone}
}

/** Shows all details of an event of a day, or of one of its activities. */
export function Time({navigation, route}: NativeStackScreenProps<TimeCardsRoutes, 'TimeCardsTime'>) {
  const styles = useStyles()
  const {iso8601Day} = route.params
  const startDate = getDateFromISO8601Day(iso8601Day).toISOString()
  const {event, isGone} = useFreshEvent(route.params.event, startDate)
  const activities = event.activities!
  // The type from the opening: if a save has changed it and only its answer got lost, the form must stay open.
  const {event_type} = route.params.event
  const canRevise = Boolean(event_type) && !isOff(event_type)
  // The form can hold only one entry. With the times of all entries, it would book them all on the first one's work.
  const isSingle = activities.length === 1

  return (
    <ScrollView contentContainerStyle={{...COLUMN, paddingBottom: 96}} keyboardShouldPersistTaps="handled">
      {isGone ? (
        <Notice text={REVISION_STATUS_MESSAGE.gone} />
      ) : (
        <LogTimeSummary timeSummary={event} day={startDate} />
      )}
      {canRevise && isSingle && (
        <View testID="timeActionButtonTestId">
          <AddTimeButton
            day={event.start_date}
            ISO8601Day={iso8601Day}
            entryToRevise={activities[0]}
            isHidden={isGone}
            buttonTitle={TIME_ENTRY_REVISE_TIME_WORK_BUTTON_TITLE}
            formTitle={TIME_ENTRY_REVISE_TIME_WORK_FORM_TITLE}
            heapClickEvent="AmbrelApp - Time Entry - Click - Revise Time/Work"
            onEntrySaved={() => navigation.popTo(TIME_CARDS_DAY_PAGE, {day: iso8601Day, date: startDate})}
          />
        </View>
      )}
      {canRevise && !isSingle && !isGone && (
        <View style={styles.action}>
          <ChangeableDay ISO8601Day={iso8601Day} title={TIME_ENTRY_REVISE_TIME_WORK_BUTTON_TITLE}>
            <Text style={styles.value}>Open an entry below to revise it.</Text>
          </ChangeableDay>
        </View>
      )}
      {!isGone && (
        <>
          {event.needs_revision && <TerminationBanner />}
          <View style={styles.content}>
            <Text style={styles.heading} accessibilityRole="header">
              Work Description
            </Text>
            {activities.map(activity => (
              <EntrySummary
                key={activity.entry_id}
                entry={activity}
                startDate={startDate}
                onPress={
                  isSingle
                    ? undefined
                    : () => navigation.push(TIME_CARDS_TIME_PAGE, {iso8601Day, event: activity})
                }
              />
            ))}
            <TimeCardLocation location={event.locations?.[0]} />
          </View>
        </>
      )}
    </ScrollView>
  )
}

type EntrySummaryProps = {entry: TimeCardEntry; startDate: string; onPress?: () => void}

function EntrySummary({entry, startDate, onPress}: EntrySummaryProps) {
  const styles = useStyles()
  const {text} = useSurface()
  const {data: preferences} = useCompanyPreferences()
  const content = (
    <>
      <View style={styles.row}>
        <EntrySummaryDetail icon="clock" label="Duration" value={formatActivityRange(entry, startDate)} />
        {entry.is_revision && <RevisedBadge />}
        {onPress && <Icon name="ri-arrow-right-s-line" size={24} color={text} />}
      </View>
      {generateDetailList(entry, preferences?.joined_codes).map(({label, value, icon}) => (
        <View key={label} style={[styles.row, styles.rule]}>
          <EntrySummaryDetail icon={icon} label={label} value={value} />
        </View>
      ))}
    </>
  )
  if (!onPress) {
    return (
      <View style={styles.box} accessible>
        {content}
      </View>
    )
  }
  return (
    <Touchable style={styles.box} onPress={onPress}>
      {content}
    </Touchable>
  )
}

function EntrySummaryDetail({icon, label, value}: {icon: string; label: string; value: string}) {
  const styles = useStyles()
  const {cvGray700} = useSurface()
  return (
    <>
      <DetailIcon name={icon} size={28} color={cvGray700} />
      <View style={styles.texts}>
        <Text style={styles.label}>{label}</Text>
        <Text style={styles.value}>{value}</Text>
      </View>
    </>
  )
}

const useStyles = surfaceStyles(colors => ({
  content: {gap: 12, paddingHorizontal: 15, paddingTop: 12},
  action: {paddingHorizontal: 16, paddingTop: 12},
  heading: {...typography.textM, ...typography.semiBold, color: colors.text},
  box: {
    paddingHorizontal: 16,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: colors.primary,
    backgroundColor: colors.primaryBackground,
  },
  row: {flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 10},
  rule: {borderTopWidth: 1, borderTopColor: colors.border},
  texts: {flex: 1, gap: 2},
  label: {...typography.textXS, color: colors.cvGray700},
  value: {...typography.textS, color: colors.text},
}))
