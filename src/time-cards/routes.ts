import type {ReportingPeriod} from '@/api-types/time'

import type {DayEvent} from './day/dayEvents'

export const TIME_CARDS_CONTAINER = 'TimeCard'
export const TIME_CARDS_ALL_PAY_PERIODS = 'TimeCardsAllPayPeriods'
export const TIME_CARDS_PAY_PERIOD_PAGE = 'TimeCardsPayPeriod'
export const TIME_CARDS_DAY_PAGE = 'TimeCardsDay'
export const TIME_CARDS_TIME_PAGE = 'TimeCardsTime'

export type TimeCardsRoutes = {
  [TIME_CARDS_CONTAINER]: undefined
  [TIME_CARDS_ALL_PAY_PERIODS]: undefined
  [TIME_CARDS_PAY_PERIOD_PAGE]: {reportingPeriod: ReportingPeriod}
  /** `day` is the day, such as "2026-12-17". `date` is the instant at which it begins on this phone. */
  [TIME_CARDS_DAY_PAGE]: {day: string; date: string}
  /** An event of the day, or one of its activities. */
  [TIME_CARDS_TIME_PAGE]: {iso8601Day: string; event: DayEvent}
}
