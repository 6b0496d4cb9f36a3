import {Text, View} from 'react-native'

import type {SummaryDay} from '@/api-types/time'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {formatDay, getDateFromISO8601Day, getEndOfDay, isDateBetweenDates} from '../dates'
import {DayDetail} from './DayDetail'
import {WorkedHours} from './WorkedHours'

const THIS_WEEK_COPY = 'This Week'
const NONE: SummaryDay[] = []

function titleOf(days: SummaryDay[]) {
  if (days.length === 0) return ''
  const start = getDateFromISO8601Day(days.at(-1)!.date)
  const end = getEndOfDay(getDateFromISO8601Day(days[0].date))
  return isDateBetweenDates(new Date(), start, end)
    ? THIS_WEEK_COPY
    : `${formatDay(start)} - ${formatDay(end)}`
}

const sumOf = (days: SummaryDay[], hours: 'regular_hours' | 'overtime_hours') =>
  days.reduce((sum, {summary}) => sum + (summary?.[hours] ?? 0), 0)

type Props = {
  /** The newest day comes first. */
  days?: SummaryDay[]
  isSkeleton?: boolean
  /** Called with the position of the week on the page, if it is the current week. */
  onThisWeekPlaced?: (y: number) => void
}

export function WeekDetail({days = NONE, isSkeleton = false, onThisWeekPlaced}: Props) {
  const styles = useStyles()
  const title = titleOf(days)
  return (
    <View
      testID="payPeriodWeekDetail"
      onLayout={({nativeEvent}) => {
        if (title === THIS_WEEK_COPY) onThisWeekPlaced?.(nativeEvent.layout.y)
      }}
    >
      <View style={styles.band}>
        {!isSkeleton && (
          <>
            <Text style={styles.title} accessibilityRole="header">
              {title}
            </Text>
            <WorkedHours regular={sumOf(days, 'regular_hours')} overtime={sumOf(days, 'overtime_hours')} />
          </>
        )}
      </View>
      {isSkeleton
        ? [0, 1, 2].map(day => <DayDetail key={day} />)
        : days.map(day => <DayDetail key={day.date} day={day} />)}
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  band: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    gap: 8,
    minHeight: 40,
    paddingHorizontal: 16,
    paddingVertical: 4,
    borderTopWidth: 1,
    borderTopColor: colors.border,
    backgroundColor: colors.searchBar,
  },
  title: {...typography.textS, ...typography.bold, marginRight: 'auto', color: colors.text},
}))
