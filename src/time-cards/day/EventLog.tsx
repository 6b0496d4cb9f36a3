import type {PropsWithChildren} from 'react'
import {Text, View} from 'react-native'

import {heapEvent} from '@/analytics/heapEvent'
import {colors} from '@/ui-kit/colors'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import {formatDurationFromHours} from '../dates'
import {
  type DayEvent,
  formatActivityRange,
  formatEventRange,
  getActivityDisplayProps,
  getEventDisplayProps,
} from './dayEvents'
import {DetailIcon} from './DetailIcon'
import {RevisedBadge} from './RevisedBadge'

type Props = {
  event: DayEvent
  /** The instant at which the day of the log begins. */
  startDate: string
  isUsingJoinedCodes: boolean
  /** Called with the event, or with one of its activities. */
  onEventPress: (event: DayEvent) => void
}

/** Shows an event, and beside it the activities on which its time was spent. */
export function EventLog({event, startDate, isUsingJoinedCodes, onEventPress}: Props) {
  const styles = useStyles()
  const open = (pressed: DayEvent) => {
    heapEvent('AmbrelApp - Day View - Click - Time Entry')
    onEventPress(pressed)
  }
  return (
    <View style={styles.event} testID="dayEvent">
      <Touchable style={styles.half} onPress={() => open(event)}>
        <EntryContainer {...getEventDisplayProps(event.event_type)}>
          <EntryItem iconName="clock" item={formatEventRange(event, startDate)} />
          {event.total_hours ? (
            <EntryItem iconName="hourglass" item={formatDurationFromHours(event.total_hours)} />
          ) : null}
          {event.humanizedOriginalStartDate && (
            <EntryItem iconName="arrow-to-left" item={event.humanizedOriginalStartDate} />
          )}
          {event.humanizedOriginalEndDate && (
            <EntryItem iconName="arrow-to-right" item={event.humanizedOriginalEndDate} />
          )}
        </EntryContainer>
      </Touchable>
      <View style={styles.activities}>
        {event.activities?.map((activity, index) => {
          const {details, ...head} = getActivityDisplayProps(activity, isUsingJoinedCodes)
          const ground = details.length > 0 && styles.tinted
          return (
            <Touchable
              key={activity.entry_id}
              style={[
                styles.activity,
                {borderLeftColor: head.symbolBgColor},
                ground,
                index > 0 && styles.further,
              ]}
              onPress={() => open(activity)}
            >
              <EntryContainer {...head} isRevised={activity.is_revision}>
                <EntryItem iconName="clock" item={formatActivityRange(activity, startDate)} />
                {details.map(({label, icon, description}) => (
                  <EntryItem key={label} iconName={icon} item={description} />
                ))}
              </EntryContainer>
            </Touchable>
          )
        })}
      </View>
    </View>
  )
}

type ContainerProps = PropsWithChildren<{
  title: string
  symbolText: string
  symbolBgColor: string
  isRevised?: boolean
}>

function EntryContainer({title, symbolText, symbolBgColor, isRevised = false, children}: ContainerProps) {
  const styles = useStyles()
  // White text is hard to read on this green.
  const ink = symbolBgColor === colors.positive ? colors.$color_primary_black : colors.white
  return (
    <View style={styles.entry}>
      <View style={styles.header}>
        <View style={[styles.symbol, {backgroundColor: symbolBgColor}]} aria-hidden>
          <Text style={[styles.symbolText, {color: ink}]} allowFontScaling={false}>
            {symbolText}
          </Text>
        </View>
        <Text style={styles.title}>{title}</Text>
      </View>
      {isRevised && <RevisedBadge />}
      {children}
    </View>
  )
}

function EntryItem({iconName, item}: {iconName: string; item: string}) {
  const styles = useStyles()
  const {text} = useSurface()
  return (
    <View style={styles.line}>
      <DetailIcon name={iconName} size={14} color={text} />
      <Text style={styles.item}>{item}</Text>
    </View>
  )
}

const SYMBOL_SIZE = 32

const useStyles = surfaceStyles(surface => ({
  event: {flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: surface.border},
  half: {flex: 1, padding: 10},
  activities: {flex: 1},
  activity: {flexGrow: 1, padding: 10, borderLeftWidth: 2},
  further: {borderTopWidth: 1, borderTopColor: surface.border},
  tinted: {backgroundColor: surface.secondaryBackground},
  entry: {gap: 6},
  header: {flexDirection: 'row', alignItems: 'center', gap: 8},
  symbol: {
    alignItems: 'center',
    justifyContent: 'center',
    width: SYMBOL_SIZE,
    height: SYMBOL_SIZE,
    borderRadius: SYMBOL_SIZE / 2,
  },
  symbolText: {fontSize: 12, ...typography.bold},
  title: {...typography.textS, ...typography.semiBold, flex: 1, color: surface.text},
  line: {flexDirection: 'row', gap: 6, paddingLeft: 8},
  item: {...typography.textXS, flex: 1, color: surface.text},
}))
