import {setTimeOnCompanyDay} from '@/utils/companyClock'

import {getDateTimeWithoutSeconds, isDateInTheFuture, isDateRangeValid} from '../dates'

/** A stretch of past time, as a form holds it. */
export type TimeSpan = {startTime: Date; endTime: Date}

/** What a picker yields may have the seconds of now, and the day of anything. */
const onDay = (day: Date, time: Date) => getDateTimeWithoutSeconds(setTimeOnCompanyDay(day, time))

export const withDay = ({startTime, endTime}: TimeSpan, day: Date): TimeSpan => ({
  startTime: onDay(day, startTime),
  endTime: onDay(day, endTime),
})

export const withStart = (span: TimeSpan, time: Date) => ({...span, startTime: onDay(span.startTime, time)})
export const withEnd = (span: TimeSpan, time: Date) => ({...span, endTime: onDay(span.endTime, time)})

/** Why it can't be saved. */
export function problemOf({startTime, endTime}: TimeSpan) {
  if (isDateInTheFuture(endTime)) return 'Your time selection cannot be in the future.'
  return isDateRangeValid(startTime, endTime) ? undefined : 'Your time selection is not valid.'
}
