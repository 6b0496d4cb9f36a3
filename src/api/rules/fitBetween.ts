import type {TimeCardEntry} from '@/api-types/time'

const MINUTE_MS = 60_000

type Span = {startTime: Date; endTime: Date}

/**
 * Fits new time between the entries before and after it. If it begins in the minute in which the earlier entry ends, it
 * begins at the second at which that entry ends. Its end is fitted to the later entry in this way too. Screens show
 * only minutes: without this, entries would overlap, or some seconds between them would stay unpaid.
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
