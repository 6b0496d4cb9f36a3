import {useState} from 'react'
import {Text, View} from 'react-native'

import {LineTryAgain} from '@/components/LineTryAgain'
import {Skeleton} from '@/ui-kit/Skeleton'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {formatDay, getDateFromISO8601Day, getTopOfHourIsoStringFromDate} from '../dates'
import {useReportingPeriods, useUserSummary} from '../queries/payPeriods'
import {retryFailed} from '../queryClient'
import {getDaysWorkedFromSummaryDays} from './hours'

/** Shows what the user has worked in the current pay period. */
export function CurrentPayPeriod() {
  const styles = useStyles()
  const [now] = useState(() => getTopOfHourIsoStringFromDate(new Date()))
  const periods = useReportingPeriods(now, now)
  const period = periods.data?.[0]
  const hours = useUserSummary(period?.start_date, period?.end_date)
  const summary = hours.data
  const dayOf = (day: string) => formatDay(getDateFromISO8601Day(day))
  const hasFailed = (periods.isError && !period) || (hours.isError && !summary)

  return (
    <View style={styles.card}>
      <Text style={styles.title} accessibilityRole="header">
        Current Payperiod
      </Text>
      {periods.isLoading || hours.isLoading ? (
        <Skeleton width={136} height={20} borderRadius={4} />
      ) : (
        period && (
          <Text style={styles.dates}>
            {dayOf(period.start_date)} - {dayOf(period.end_date)}
          </Text>
        )
      )}
      <View style={styles.numbers}>
        <NumberBox title="Days Worked" number={summary && getDaysWorkedFromSummaryDays(summary.days)} />
        <NumberBox title="Hours Worked" number={summary && roundHours(summary.totals?.total_hours)} />
        <NumberBox title="Overtime Hours" number={summary && roundHours(summary.totals?.overtime_hours)} />
      </View>
      {hasFailed && (
        <LineTryAgain text="This pay period could not be loaded." onPress={() => void retryFailed()} />
      )}
    </View>
  )
}

const roundHours = (hours = 0) => Math.round(hours * 100) / 100

/** Shows a number. An unknown number is "--", because 0 would be wrong. */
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
  numbers: {flexDirection: 'row', alignSelf: 'stretch', gap: 8, paddingTop: 12},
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
