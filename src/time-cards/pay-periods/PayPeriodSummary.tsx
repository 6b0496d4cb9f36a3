import {useNavigation} from '@react-navigation/native'
import type {NativeStackNavigationProp} from '@react-navigation/native-stack'
import {View} from 'react-native'

import type {ReportingPeriod} from '@/api-types/time'
import {LineTryAgain} from '@/components/LineTryAgain'
import {Card} from '@/ui-kit/Card'
import {surfaceStyles} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

import {LOCKED_PAY_PERIOD_WARNING_TEXT} from '../day/permalock'
import {ApprovalBadge} from '../kit/ApprovalBadge'
import {NavigationButton} from '../kit/NavigationButton'
import {SummaryTimeline} from '../kit/SummaryTimeline'
import {useUserSummary} from '../queries/payPeriods'
import {retryFailed} from '../queryClient'
import {TIME_CARDS_PAY_PERIOD_PAGE, type TimeCardsRoutes} from '../routes'
import {formatPeriod} from './formatPeriod'
import {getFormattedHourTotalsFromSummaryTotals} from './hours'
import {SummaryTable} from './SummaryTable'

const LOCKED = {title: LOCKED_PAY_PERIOD_WARNING_TEXT, iconName: 'ri-lock-2-line'}

/** The card of a pay period. Without a period, it is a placeholder for one that is loading. */
export function PayPeriodSummary({reportingPeriod: period}: {reportingPeriod?: ReportingPeriod}) {
  const styles = useStyles()
  const navigation = useNavigation<NativeStackNavigationProp<TimeCardsRoutes>>()
  const {data: summary, isError} = useUserSummary(period?.start_date, period?.end_date)
  const isLoading = !summary
  const hours = getFormattedHourTotalsFromSummaryTotals(summary?.totals)

  return (
    <View testID="payPeriodSummary">
      <Card isInColumn containerStyles={styles.card}>
        <View style={styles.header}>
          {period && (
            <NavigationButton
              styleVariation="naked"
              title={formatPeriod(period)}
              onPress={() => navigation.navigate(TIME_CARDS_PAY_PERIOD_PAGE, {reportingPeriod: period})}
              subTitle={period.locked ? LOCKED : undefined}
            />
          )}
        </View>
        {isError && !summary ? (
          <LineTryAgain text="These hours could not be loaded." onPress={() => void retryFailed()} />
        ) : (
          <View style={styles.content}>
            <ApprovalBadge approvalStatus={summary?.totals?.approval_status} isLoading={isLoading} />
            <SummaryTimeline {...hours} isLoading={isLoading} />
            <SummaryTable {...hours} isLoading={isLoading} />
          </View>
        )}
      </Card>
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  card: {marginHorizontal: 8, marginTop: 8},
  header: {minHeight: MIN_TOUCH_SIZE, backgroundColor: colors.searchBar},
  content: {gap: 8, padding: 12},
}))
