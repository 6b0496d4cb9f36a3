import {useNavigation} from '@react-navigation/native'
import type {NativeStackNavigationProp} from '@react-navigation/native-stack'
import {Text, View} from 'react-native'

import type {SummaryDay} from '@/api-types/time'
import {Icon} from '@/components/Icon'
import {Skeleton} from '@/ui-kit/Skeleton'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import {formatDay, formatDurationFromHours, getDateFromISO8601Day, TIME_FORMAT_MONTH_WEEK_DAY} from '../dates'
import {ApprovalBadge} from '../kit/ApprovalBadge'
import {SummaryTimeline} from '../kit/SummaryTimeline'
import {TIME_CARDS_DAY_PAGE, type TimeCardsRoutes} from '../routes'
import {percentagesOf} from './hours'
import {WorkedHours} from './WorkedHours'

const NO_TIME_ENTRIES_COPY = 'No time entries'

/** One day of a pay period. A press opens it. Without `day`, it is a placeholder for a day that is loading. */
export function DayDetail({day}: {day?: SummaryDay}) {
  const styles = useStyles()
  const {text} = useSurface()
  const navigation = useNavigation<NativeStackNavigationProp<TimeCardsRoutes>>()
  if (!day) {
    return (
      <View style={styles.row}>
        <View style={styles.content}>
          <Skeleton width={120} height={16} borderRadius={4} />
          <SummaryTimeline size="small" isLoading {...percentagesOf(undefined)} />
        </View>
      </View>
    )
  }
  const date = getDateFromISO8601Day(day.date)
  const {approval_status, total_hours, regular_hours, overtime_hours, assigned_hours, unassigned_hours} =
    day.summary ?? {}

  return (
    <Touchable
      style={styles.row}
      onPress={() => navigation.navigate(TIME_CARDS_DAY_PAGE, {day: day.date, date: date.toISOString()})}
    >
      <View style={styles.content} testID="payPeriodDayDetail">
        <View style={styles.line}>
          <Text style={styles.date}>{formatDay(date, TIME_FORMAT_MONTH_WEEK_DAY)}</Text>
          <ApprovalBadge approvalStatus={approval_status} />
        </View>
        {total_hours ? (
          <>
            <View style={styles.worked}>
              <WorkedHours regular={regular_hours} overtime={overtime_hours} />
            </View>
            <SummaryTimeline size="small" {...percentagesOf(day.summary)} />
            <View style={styles.line}>
              <Text style={styles.assigned}>{formatDurationFromHours(assigned_hours)} assigned</Text>
              <Text style={styles.unassigned}>{formatDurationFromHours(unassigned_hours)} unassigned</Text>
            </View>
          </>
        ) : (
          <Text style={styles.unassigned}>{NO_TIME_ENTRIES_COPY}</Text>
        )}
      </View>
      <Icon name="ri-arrow-right-s-line" size={24} color={text} />
    </Touchable>
  )
}

const useStyles = surfaceStyles(colors => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 84,
    paddingLeft: 16,
    paddingRight: 8,
    paddingVertical: 10,
    borderTopWidth: 1,
    borderTopColor: colors.border,
    backgroundColor: colors.primaryBackground,
  },
  content: {flex: 1, gap: 4},
  line: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8},
  date: {...typography.textS, ...typography.bold, color: colors.text},
  worked: {alignItems: 'flex-end'},
  assigned: {...typography.textXS, color: colors.text},
  unassigned: {...typography.textXS, color: colors.cvGray700},
}))
