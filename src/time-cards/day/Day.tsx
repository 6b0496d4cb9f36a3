import type {NativeStackScreenProps} from '@react-navigation/native-stack'
import {ScrollView, View} from 'react-native'

import {COLUMN} from '@/ui-kit/column'

import {TIME_ENTRY_ADD_TIME_WORK_TITLE} from '../entry-form/titles'
import {ApprovalBadge} from '../kit/ApprovalBadge'
import {useUserSummary} from '../queries/payPeriods'
import {TIME_CARDS_TIME_PAGE, type TimeCardsRoutes} from '../routes'
import {AddTimeButton} from './AddTimeButton'
import {DayEventList} from './DayEventList'
import {getTimeSummary} from './dayEvents'
import {LogTimeSummary} from './LogTimeSummary'
import {useDayEntries} from './useDayEntries'

/** One day of the user's time card. */
export function Day({navigation, route}: NativeStackScreenProps<TimeCardsRoutes, 'TimeCardsDay'>) {
  const {day, date} = route.params
  return (
    <ScrollView contentContainerStyle={{...COLUMN, paddingBottom: 96}} keyboardShouldPersistTaps="handled">
      <DaySummary day={day} startDate={date} />
      <View testID="dayActionButtonTestId">
        <AddTimeButton
          day={date}
          ISO8601Day={day}
          buttonTitle={TIME_ENTRY_ADD_TIME_WORK_TITLE}
          formTitle={TIME_ENTRY_ADD_TIME_WORK_TITLE}
          heapClickEvent="AmbrelApp - Employee Day View - Click - Add Time/Work"
        />
      </View>
      <DayEventList
        startDate={date}
        onEventPress={event => navigation.navigate(TIME_CARDS_TIME_PAGE, {iso8601Day: day, event})}
      />
    </ScrollView>
  )
}

function DaySummary({day, startDate}: {day: string; startDate: string}) {
  const {data: summary, isLoading} = useUserSummary(day, day)
  const {data: entries, isError} = useDayEntries(startDate)
  return (
    <>
      <View style={{marginLeft: 16, marginBottom: 8}}>
        {(summary || isLoading) && (
          <ApprovalBadge approvalStatus={summary?.totals?.approval_status} isLoading={isLoading} />
        )}
      </View>
      <LogTimeSummary
        timeSummary={entries || isError ? getTimeSummary(entries ?? []) : undefined}
        day={startDate}
      />
    </>
  )
}
