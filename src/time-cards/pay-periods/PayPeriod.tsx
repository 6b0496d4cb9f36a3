import type {NativeStackScreenProps} from '@react-navigation/native-stack'
import {useRef} from 'react'
import {ScrollView, Text, View} from 'react-native'

import type {ReportingPeriod} from '@/api-types/time'
import {Icon} from '@/components/Icon'
import {TryAgain} from '@/components/TryAgain'
import {useOneAtATime} from '@/components/useOneAtATime'
import {RefreshControl} from '@/platform/RefreshControl'
import {COLUMN} from '@/ui-kit/column'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {LOCKED_PAY_PERIOD_WARNING_TEXT} from '../day/permalock'
import {ApprovalBadge} from '../kit/ApprovalBadge'
import {useUserSummary} from '../queries/payPeriods'
import {useCompanyPreferences} from '../queries/work'
import {reloadAll} from '../queryClient'
import type {TimeCardsRoutes} from '../routes'
import {formatPeriod} from './formatPeriod'
import {divideSummaryIntoWeeks} from './hours'
import {WeekDetail} from './WeekDetail'

/** Shows one pay period by weeks and days. */
export function PayPeriod({route}: NativeStackScreenProps<TimeCardsRoutes, 'TimeCardsPayPeriod'>) {
  const {reportingPeriod} = route.params
  const {primary} = useSurface()
  const {data: preferences, isLoading: arePreferencesLoading} = useCompanyPreferences()
  const {
    data: summary,
    isError,
    refetch,
  } = useUserSummary(reportingPeriod.start_date, reportingPeriod.end_date)
  const {isRunning: isRefreshing, run} = useOneAtATime({savesNothing: true})

  const page = useRef<ScrollView>(null)
  const isPlaced = useRef(false)
  /** Scrolls to the current week, because later weeks are above it. Only once: after that, the user scrolls. */
  const showThisWeek = (y: number) => {
    if (!isPlaced.current) page.current?.scrollTo({y, animated: false})
    isPlaced.current = true
  }

  const drawWeeks = () => {
    if (isError && !summary)
      return <TryAgain text="These hours could not be loaded." onPress={() => void refetch()} />
    if (!summary || arePreferencesLoading) return [0, 1].map(week => <WeekDetail key={week} isSkeleton />)
    return divideSummaryIntoWeeks(summary, preferences).map((days, index) => (
      <WeekDetail
        key={days[0]?.date ?? index}
        days={days}
        onThisWeekPlaced={index > 0 ? showThisWeek : undefined}
      />
    ))
  }
  return (
    <ScrollView
      ref={page}
      contentContainerStyle={{...COLUMN, paddingBottom: 96}}
      refreshControl={
        <RefreshControl refreshing={isRefreshing} onRefresh={() => void run(reloadAll)} color={primary} />
      }
      testID="payPeriodDetails"
    >
      <SubHeader
        period={reportingPeriod}
        approvalStatus={summary?.totals?.approval_status}
        isLoading={!summary && !isError}
      />
      {drawWeeks()}
    </ScrollView>
  )
}

type SubHeaderProps = {period: ReportingPeriod; approvalStatus?: string; isLoading: boolean}

function SubHeader({period, approvalStatus, isLoading}: SubHeaderProps) {
  const styles = useStyles()
  const {cvGray700} = useSurface()
  return (
    <View style={styles.header}>
      <View style={styles.line}>
        <Text style={styles.dates}>{formatPeriod(period)}</Text>
        {period.locked && (
          <View style={styles.lock}>
            <Icon name="ri-lock-2-line" size={12} color={cvGray700} />
            <Text style={styles.locked}>{LOCKED_PAY_PERIOD_WARNING_TEXT}</Text>
          </View>
        )}
      </View>
      <ApprovalBadge approvalStatus={approvalStatus} isLoading={isLoading} />
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  header: {gap: 4, paddingHorizontal: 16, paddingBottom: 12},
  line: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8},
  lock: {flexDirection: 'row', alignItems: 'center', gap: 4},
  dates: {...typography.textM, color: colors.text},
  locked: {...typography.textS, ...typography.bold, color: colors.cvGray700},
}))
