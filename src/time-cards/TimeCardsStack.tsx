/* eslint-disable @typescript-eslint/no-require-imports -- each screen is loaded when its route is first opened */
import {createStack} from '@/components/createStack'
import {useHeaderOptions} from '@/components/useHeaderOptions'

import {formatDay, getDateFromISO8601Day, TIME_FORMAT_MONTH_WEEK_DAY} from './dates'
import {
  TIME_CARDS_ALL_PAY_PERIODS,
  TIME_CARDS_CONTAINER,
  TIME_CARDS_DAY_PAGE,
  TIME_CARDS_PAY_PERIOD_PAGE,
  TIME_CARDS_TIME_PAGE,
  type TimeCardsRoutes,
} from './routes'

const Stack = createStack<TimeCardsRoutes>()

const titleOf = (day: string) => formatDay(getDateFromISO8601Day(day), TIME_FORMAT_MONTH_WEEK_DAY)

export function TimeCardsStack() {
  return (
    <Stack.Navigator screenOptions={useHeaderOptions()}>
      <Stack.Screen
        name={TIME_CARDS_CONTAINER}
        getComponent={() => require('./clock-in/TimeCardsHome').TimeCardsHome}
        options={{title: 'Time Cards'}}
      />
      <Stack.Screen
        name={TIME_CARDS_ALL_PAY_PERIODS}
        getComponent={() => require('./pay-periods/AllPayPeriods').AllPayPeriods}
        options={{title: 'My Time Cards'}}
      />
      <Stack.Screen
        name={TIME_CARDS_PAY_PERIOD_PAGE}
        getComponent={() => require('./pay-periods/PayPeriod').PayPeriod}
        options={{title: 'My Time Cards'}}
      />
      <Stack.Screen
        name={TIME_CARDS_DAY_PAGE}
        getComponent={() => require('./day/Day').Day}
        options={({route}) => ({title: titleOf(route.params.day)})}
      />
      <Stack.Screen
        name={TIME_CARDS_TIME_PAGE}
        getComponent={() => require('./day/Time').Time}
        options={({route}) => ({title: titleOf(route.params.iso8601Day)})}
      />
    </Stack.Navigator>
  )
}
