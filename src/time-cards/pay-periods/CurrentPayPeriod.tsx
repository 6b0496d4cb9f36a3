import {useState} from 'react'
import {Text, View} from 'react-native'

import {Skeleton} from '@/assets/Skeleton'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {formatDay, getDateFromISO8601Day, getTopOfHourIsoStringFromDate} from '../dates'
import {useReportingPeriods, useUserSummary} from '../queries/payPeriods'
import {getDaysWorkedFromSummaryDays} from './hours'

/** What the user has worked in the pay period of today. */
export function CurrentPayPeriod() {
  const styles = useStyles()
  const [now] = useState(() => getTopOfHourIsoStringFromDate(new Date()))
  const {data: periods, isLoading: arePeriodsLoading} = useReportingPeriods(now, now)
  const period = periods?.[0]
  const {data: summary, isLoading: isSummaryLoading} = useUserSummary(period?.start_date, period?.end_date)
  const isLoading = arePeriodsLoading || isSummaryLoading
  const dayOf = (day: string) => formatDay(getDateFromISO8601Day(day))

  return (
    <View style={styles.card}>
      <Text style={styles.title} accessibilityRole="header">
        Current Payperiod
      </Text>
      {isLoading ? (
        <Skeleton width={136} height={20} borderRadius={4} />
      ) : (
        <Text style={styles.dates}>
          {period ? `${dayOf(period.start_date)} - ${dayOf(period.end_date)}` : 'Could not be loaded'}
        </Text>
      )}
      <View style={styles.numbers}>
        <NumberBox title="Days Worked" number={summary && getDaysWorkedFromSummaryDays(summary.days)} />
        <NumberBox title="Hours Worked" number={summary && (summary.totals?.total_hours ?? 0)} />
        <NumberBox title="Overtime Hours" number={summary && (summary.totals?.overtime_hours ?? 0)} />
      </View>
    </View>
  )
}

/** A figure that is not known is none: zero hours would be a false one. */
function NumberBox({title, number}: {title: string; number?: number}) {
  const styles = useStyles()
  return (
    <View style={styles.box} accessible accessibilityLabel={`${title}: ${number ?? 'not known'}`}>
      <Text style={styles.number} adjustsFontSizeToFit numberOfLines={1}>
        {number ?? '--'}
      </Text>
      <Text style={styles.caption}>{title}</Text>
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  card: {alignItems: 'center', gap: 4, padding: 16},
  title: {...typography.textM, ...typography.semiBold, color: colors.text},
  dates: {...typography.textS, color: colors.text},
  numbers: {flexDirection: 'row', gap: 8, paddingTop: 12},
  box: {
    flex: 1,
    alignItems: 'center',
    paddingVertical: 8,
    paddingHorizontal: 4,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: colors.border,
  },
  number: {...typography.textL, ...typography.semiBold, color: colors.text},
  caption: {...typography.textXS, color: colors.cvGray700, textAlign: 'center'},
}))
