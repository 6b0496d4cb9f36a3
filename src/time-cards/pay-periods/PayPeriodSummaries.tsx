import {type ReactElement, useState} from 'react'
import {FlatList, Text, View} from 'react-native'

import type {ReportingPeriod} from '@/api-types/time'
import {TryAgain} from '@/components/TryAgain'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {hasNoStatus} from '../clockState'
import {getTopOfHourIsoStringFromDate, monthsBefore} from '../dates'
import {useReportingPeriods, useReportingPeriodSettings} from '../queries/payPeriods'
import {useUserStatus} from '../queries/userStatus'
import {useUser} from '../queries/work'
import {ClockIn} from './ClockIn'
import {PayPeriodSummary} from './PayPeriodSummary'

export const NO_TIME_CARDS_TEXT = 'You don’t have any Time Cards.'

const MONTHS_PER_PAGE = 2

/** How many periods two months have. */
const countPerPage = (frequency?: string) => (frequency === 'MONTHLY' ? 4 : 6)

/** The user's pay periods, from now back to their first day in the company. */
function usePayPeriods() {
  const [end] = useState(() => getTopOfHourIsoStringFromDate(new Date()))
  const [months, setMonths] = useState(MONTHS_PER_PAGE)
  const start = monthsBefore(end, months)
  const {data, isFetching, isPlaceholderData, isError, refetch} = useReportingPeriods(start, end)
  const {data: settings} = useReportingPeriodSettings()
  const {data: user} = useUser()

  const isComplete = Boolean(user?.date_created) && Date.parse(user!.date_created!) > Date.parse(start)
  const loadMore = () => {
    if (!isFetching && !isError && !isComplete && data) setMonths(months + MONTHS_PER_PAGE)
  }
  return {
    periods: data && [...data].sort((a, b) => b.start_date.localeCompare(a.start_date)),
    hasMore: !isComplete || isPlaceholderData,
    perPage: countPerPage(settings?.frequency),
    hasFailed: isError,
    loadMore,
    reload: () => void refetch(),
  }
}

/** One card for each pay period, below what the screen puts above them. */
export function PayPeriodSummaries({header}: {header: ReactElement}) {
  const {periods, hasMore, perPage, hasFailed, loadMore, reload} = usePayPeriods()
  const {data: status} = useUserStatus()

  if (status && hasNoStatus(status.time_tracking_state)) {
    return (
      <>
        {header}
        <NoTimeCards />
      </>
    )
  }
  const drawEnd = () => {
    if (hasFailed) return <TryAgain text="Your time cards could not be loaded." onPress={reload} />
    if (periods && !hasMore) return null
    return Array.from({length: periods ? 1 : 4}, (_, index) => <PayPeriodSummary key={index} />)
  }
  return (
    <FlatList<ReportingPeriod>
      data={periods}
      keyExtractor={({start_date}) => start_date}
      renderItem={({item}) => <PayPeriodSummary reportingPeriod={item} />}
      ListHeaderComponent={header}
      ListFooterComponent={<>{drawEnd()}</>}
      onEndReached={loadMore}
      onEndReachedThreshold={perPage / 3}
      initialNumToRender={4}
      contentContainerStyle={{alignSelf: 'center', width: '100%', maxWidth: 720, paddingBottom: 96}}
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
