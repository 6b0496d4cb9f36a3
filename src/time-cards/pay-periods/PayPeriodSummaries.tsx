import {type ReactElement, useState} from 'react'
import {FlatList, Text, View} from 'react-native'

import type {ReportingPeriod} from '@/api-types/time'
import {TryAgain} from '@/components/TryAgain'
import {COLUMN} from '@/ui-kit/column'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'
import {compareTexts} from '@/utils/texts'

import {hasNoStatus} from '../clockState'
import {getTopOfHourIsoStringFromDate, monthsBefore} from '../dates'
import {useReportingPeriodsBefore, useReportingPeriodSettings} from '../queries/payPeriods'
import {useUserStatus} from '../queries/userStatus'
import {useUser} from '../queries/work'
import {retryFailed} from '../queryClient'
import {ClockIn} from './ClockIn'
import {PayPeriodSummary} from './PayPeriodSummary'

export const NO_TIME_CARDS_TEXT = 'You don’t have any Time Cards.'

/** About how many periods a page has. This decides how early the next page is loaded. */
const countPerPage = (frequency?: string) => (frequency === 'MONTHLY' ? 4 : 6)

/** Loads the user's pay periods, from now back to their first day in the company, or to its first period. */
function usePayPeriods() {
  const [end] = useState(() => getTopOfHourIsoStringFromDate(new Date()))
  const {data, isError, isFetchingNextPage, fetchNextPage} = useReportingPeriodsBefore(end)
  const {data: settings} = useReportingPeriodSettings()
  const {data: user} = useUser()

  const {start = end, periods} = data?.pages[0] ?? {}
  const beginsAfter = (date: string | undefined, instant: string) =>
    Boolean(date) && Date.parse(date!) > Date.parse(instant)
  const isComplete =
    beginsAfter(user?.date_created, start) ||
    // A month without the start of a period means that there are no earlier ones: no period is longer than a month.
    periods?.every(({start_date}) => beginsAfter(start_date, monthsBefore(start, -1)))
  return {
    periods: periods && [...periods].sort((a, b) => compareTexts(b.start_date, a.start_date)),
    isComplete,
    perPage: countPerPage(settings?.frequency),
    hasFailed: isError,
    loadMore() {
      if (periods && !isComplete && !isFetchingNextPage && !isError) void fetchNextPage()
    },
    reload: () => void (periods ? fetchNextPage() : retryFailed()),
  }
}

/** Lists the pay periods as cards, below the `header`. */
export function PayPeriodSummaries({header}: {header: ReactElement}) {
  const {periods, isComplete, perPage, hasFailed, loadMore, reload} = usePayPeriods()
  const {data: status} = useUserStatus()
  const hasNone = hasNoStatus(status?.time_tracking_state)

  const drawEnd = () => {
    if (hasNone) return <NoTimeCards />
    if (hasFailed) return <TryAgain text="Your time cards could not be loaded." onPress={reload} />
    if (periods && isComplete) return periods.length === 0 ? <NoTimeCards /> : null
    return Array.from({length: periods ? 1 : 4}, (_, index) => <PayPeriodSummary key={index} />)
  }
  return (
    <FlatList<ReportingPeriod>
      data={hasNone ? [] : periods}
      keyExtractor={({start_date}) => start_date}
      renderItem={({item}) => <PayPeriodSummary reportingPeriod={item} />}
      ListHeaderComponent={header}
      ListFooterComponent={<>{drawEnd()}</>}
      onEndReached={hasNone ? undefined : loadMore}
      onEndReachedThreshold={perPage / 3}
      initialNumToRender={4}
      contentContainerStyle={{...COLUMN, paddingBottom: 96}}
      testID="payPeriodSummaries"
    />
  )
}

function NoTimeCards() {
  const styles = useStyles()
  return (
    <View style={styles.box}>
      <Text style={styles.text}>{NO_TIME_CARDS_TEXT}</Text>
      <ClockIn />
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  box: {
    alignItems: 'center',
    gap: 24,
    margin: 16,
    padding: 24,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: colors.border,
  },
  text: {...typography.textM, ...typography.semiBold, color: colors.cvGray700},
}))
