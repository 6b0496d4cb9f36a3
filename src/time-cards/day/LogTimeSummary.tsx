import {Text, View} from 'react-native'

import {Skeleton} from '@/ui-kit/Skeleton'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {formatDurationFromHours, formatTimeBesideDay, NO_TIME} from '../dates'
import type {TimeSummary} from './dayEvents'

/** Shows the start, the end and the duration. Without `timeSummary`, they are still loading. */
export function LogTimeSummary({timeSummary, day}: {timeSummary?: TimeSummary; day: string}) {
  const styles = useStyles()
  const {start_date, end_date, total_hours} = timeSummary ?? {}
  const columns = {
    Start: formatTimeBesideDay(start_date, day),
    End: formatTimeBesideDay(end_date, day),
    Duration: total_hours ? formatDurationFromHours(total_hours) : undefined,
  }
  return (
    <View style={styles.row} testID="logTimeSummary">
      {Object.entries(columns).map(([title, value], index) => (
        <View key={title} style={[styles.column, index > 0 && styles.rule]} accessible>
          <Text style={styles.title}>{title}</Text>
          {timeSummary ? (
            <Text style={styles.value}>{value ?? NO_TIME}</Text>
          ) : (
            <Skeleton width={56} height={16} borderRadius={4} />
          )}
        </View>
      ))}
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  row: {
    flexDirection: 'row',
    paddingVertical: 10,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: colors.border,
  },
  column: {flex: 1, alignItems: 'center', gap: 4},
  rule: {borderLeftWidth: 1, borderLeftColor: colors.border},
  title: {...typography.textS, color: colors.subtitle},
  value: {...typography.textS, ...typography.bold, color: colors.title},
}))
