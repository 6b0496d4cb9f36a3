import {type Clock, setTimeOnDay} from '@/utils/companyClock'

import {getDateTimeWithoutSeconds, isDateInTheFuture, isDateRangeValid} from '../dates'

/** A period of past time in a form. */
export type TimeSpan = {
  startTime: Date
  endTime: Date
  /** The times at the opening of the form. They may lie on two days, to which the user can return after a slip. */
  recordedStart?: Date
  recordedEnd?: Date
}

/** Puts a picked time on a day. Removes the seconds, because a picker may return the current ones. */
const onDay = (day: Date, time: Date, clock: Clock) =>
  getDateTimeWithoutSeconds(setTimeOnDay[clock](day, time))

export const withDay = ({startTime, endTime}: TimeSpan, day: Date, clock: Clock): TimeSpan => ({
  recordedStart: undefined,
  recordedEnd: undefined,
  startTime: onDay(day, startTime, clock),
  endTime: onDay(day, endTime, clock),
})

/** Sets the start. Night work can begin on either of two days: the one nearer to the recorded start is used. */
export function withStart(span: TimeSpan, time: Date, clock: Clock) {
  const {endTime, recordedStart = span.startTime, recordedEnd = endTime} = span
  const distanceOf = (date: Date) => Math.abs(date.getTime() - recordedStart.getTime())
  const [onFirstDay, onLastDay] = [recordedStart, recordedEnd].map(day => onDay(day, time, clock))
  const isPastMidnight =
    isDateRangeValid(onLastDay, endTime) && distanceOf(onLastDay) < distanceOf(onFirstDay)
  return {...span, startTime: isPastMidnight ? onLastDay : onFirstDay}
}

/** Sets the end, if possible on the day of the start. Users who forgot to clock out have an end on the next day. */
export function withEnd(span: TimeSpan, time: Date, clock: Clock) {
  const endOnFirstDay = onDay(span.startTime, time, clock)
  const isPossible = isDateRangeValid(span.startTime, endOnFirstDay)
  return {...span, endTime: isPossible ? endOnFirstDay : onDay(span.recordedEnd ?? span.endTime, time, clock)}
}

/** Returns why the time can't be saved, or undefined if it can. */
export function problemOf({startTime, endTime}: TimeSpan) {
  if (isDateInTheFuture(endTime)) return 'Your time selection cannot be in the future.'
  return isDateRangeValid(startTime, endTime) ? undefined : 'Your time selection is not valid.'
}
