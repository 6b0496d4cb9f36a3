import type {TimeCardEntry} from '@/api-types/time'

const MINUTE_MS = 60_000

type Span = {startTime: Date; endTime: Date}

/**
 * Lets new time begin at the very second at which the entry before it ends, and end at which the next one begins. Screens
 * show minutes only: without this, two entries would overlap, or leave some seconds unpaid.
 */
export function fitBetween({startTime, endTime}: Span, neighbours: TimeCardEntry[]): Span {
  const inMinuteOf = (chosen: Date, dates: (string | null | undefined)[]) =>
    dates
      .map(date => Date.parse(date ?? ''))
      .filter(time => Math.floor(time / MINUTE_MS) * MINUTE_MS === chosen.getTime())
  const starts = inMinuteOf(
    endTime,
    neighbours.map(({start_date}) => start_date),
  )
  const ends = inMinuteOf(
    startTime,
    neighbours.map(({end_date}) => end_date),
  )
  return {
    startTime: ends.length > 0 ? new Date(Math.max(...ends)) : startTime,
    endTime: starts.length > 0 ? new Date(Math.min(...starts)) : endTime,
  }
}
