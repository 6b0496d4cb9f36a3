import type {AssetReservation, Rental} from '@/api-types/rentals'
import {TIME_SLOT_DURATION} from '@/store/velloqs'
import {adjustDateBy, isDuration, sortByDateAsc} from '@/utils/dates'
import {toDate} from '@/utils/toDate'

/** Some rentals have no end yet. */
export type ReservationDates = {startDate?: Date; endDate?: Date}

/** The earliest end: a reservation takes one slot at least. */
export const getEarliestEnd = (start: Date) =>
  adjustDateBy(start, TIME_SLOT_DURATION.unit, TIME_SLOT_DURATION.amount, 'add').toDate()

/**
 * The dates of a rental with those that were chosen. Its end stays where it is, unless the new start comes too close to
 * it.
 */
export function withChosen(
  {start_date, end_date}: Pick<Rental, 'start_date' | 'end_date'>,
  chosen: ReservationDates,
): ReservationDates {
  const {startDate = toDate(start_date), endDate = toDate(end_date)} = chosen
  const isTooClose = chosen.startDate && endDate && !isDuration(chosen.startDate, endDate, TIME_SLOT_DURATION)
  return {startDate, endDate: isTooClose ? getEarliestEnd(chosen.startDate!) : endDate}
}

/** When others have the asset, the next of them first. The rental's own reservation is among those of the asset. */
export const getOtherReservations = (
  schedule: AssetReservation[] = [],
  {start_date}: Pick<Rental, 'start_date'>,
) =>
  sortByDateAsc(
    schedule.filter(other => Date.parse(other.start_date) !== Date.parse(start_date)),
    'start_date',
  )

/** What the server is told: no more than what was changed. */
export function getChanges(
  {startDate, endDate}: ReservationDates,
  {start_date, end_date}: Pick<Rental, 'start_date' | 'end_date'>,
) {
  const isOther = (date: Date, stored: string | null) => date.getTime() !== Date.parse(stored ?? '')
  return {
    ...(startDate && isOther(startDate, start_date) && {start_date: startDate.toISOString()}),
    ...(endDate && isOther(endDate, end_date) && {end_date: endDate.toISOString()}),
  }
}
