import {type Clock, setTimeOnDay} from '@/utils/companyClock'

import {getDateTimeWithoutSeconds, isDateInTheFuture, isDateRangeValid} from '../dates'

/** A stretch of past time, as a form holds it. */
export type TimeSpan = {
  startTime: Date
  endTime: Date
  /** What the form was opened with. The two may lie on different days, and who slips has to come back there. */
  recordedStart?: Date
  recordedEnd?: Date
}

/** What a picker yields may have the seconds of now, and the day of anything. */
const onDay = (day: Date, time: Date, clock: Clock) =>
  getDateTimeWithoutSeconds(setTimeOnDay[clock](day, time))

export const withDay = ({startTime, endTime}: TimeSpan, day: Date, clock: Clock): TimeSpan => ({
  recordedStart: undefined,
  recordedEnd: undefined,
  startTime: onDay(day, startTime, clock),
  endTime: onDay(day, endTime, clock),
})

/** A night's work may have begun past midnight: of its two days, that which is nearer to the recorded start counts. */
export function withStart(span: TimeSpan, time: Date, clock: Clock) {
  const {endTime, recordedStart = span.startTime, recordedEnd = endTime} = span
  const distanceOf = (date: Date) => Math.abs(date.getTime() - recordedStart.getTime())
  const [onFirstDay, onLastDay] = [recordedStart, recordedEnd].map(day => onDay(day, time, clock))
  const isPastMidnight =
    isDateRangeValid(onLastDay, endTime) && distanceOf(onLastDay) < distanceOf(onFirstDay)
  return {...span, startTime: isPastMidnight ? onLastDay : onFirstDay}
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
