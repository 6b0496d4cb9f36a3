import {type Clock, setTimeOnDay} from '@/utils/companyClock'

import {getDateTimeWithoutSeconds, isDateInTheFuture, isDateRangeValid} from '../dates'

/** A stretch of past time, as a form holds it. */
export type TimeSpan = {
  startTime: Date
  endTime: Date
  /** Of time that was recorded. It may lie on a later day than the start, and may have to go back there. */
  recordedEnd?: Date
}

/** What a picker yields may have the seconds of now, and the day of anything. */
const onDay = (day: Date, time: Date, clock: Clock) =>
  getDateTimeWithoutSeconds(setTimeOnDay[clock](day, time))

export const withDay = ({startTime, endTime}: TimeSpan, day: Date, clock: Clock): TimeSpan => ({
  startTime: onDay(day, startTime, clock),
  endTime: onDay(day, endTime, clock),
})

/** Of a night's work, the start may have to go past midnight: it stays as near to the recorded one as it can. */
export function withStart(span: TimeSpan, time: Date, clock: Clock) {
  const {startTime, endTime} = span
  const distance = (date: Date) => Math.abs(date.getTime() - startTime.getTime())
  const [early, late] = [startTime, endTime].map(day => onDay(day, time, clock))
  const isLater = isDateRangeValid(late, endTime) && distance(late) < distance(early)
  return {...span, startTime: isLater ? late : early}
}

/** Who forgot to clock out has an end on the next day, and takes it back to the first. */
export function withEnd(span: TimeSpan, time: Date, clock: Clock) {
  const endOnFirstDay = onDay(span.startTime, time, clock)
  const isPossible = isDateRangeValid(span.startTime, endOnFirstDay)
  return {...span, endTime: isPossible ? endOnFirstDay : onDay(span.recordedEnd ?? span.endTime, time, clock)}
}

/** Why it can't be saved. */
export function problemOf({startTime, endTime}: TimeSpan) {
  if (isDateInTheFuture(endTime)) return 'Your time selection cannot be in the future.'
  return isDateRangeValid(startTime, endTime) ? undefined : 'Your time selection is not valid.'
}
