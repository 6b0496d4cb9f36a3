import type {AssetReservation, Rental} from '@/api-types/rentals'
import {TIME_SLOT_DURATION} from '@/store/velloqs'
import {adjustDateBy, isDuration, sortByDateAsc} from '@/utils/dates'
import {toDate} from '@/utils/toDate'

/** Some rentals have no end yet. */
export type ReservationDates = {startDate?: Date; endDate?: Date}

/** Returns the earliest end for a start: a reservation takes at least one time slot. */
export const getEarliestEnd = (start: Date) =>
  adjustDateBy(start, TIME_SLOT_DURATION.unit, TIME_SLOT_DURATION.amount, 'add').toDate()

/**
 * Returns the dates of a rental, with the dates that the user has chosen. The end moves only if it would be less than
 * one time slot after the new start.
 */
export function withChosen(
  {start_date, end_date}: Pick<Rental, 'start_date' | 'end_date'>,
  chosen: ReservationDates,
): ReservationDates {
  const {startDate = toDate(start_date), endDate = toDate(end_date)} = chosen
  const isTooClose = chosen.startDate && endDate && !isDuration(chosen.startDate, endDate, TIME_SLOT_DURATION)
  return {startDate, endDate: isTooClose ? getEarliestEnd(chosen.startDate!) : endDate}
}

/** Returns the reservations of others, the next one first. The rental's own is recognised by its start date. */
export const getOtherReservations = (
  schedule: AssetReservation[] = [],
  {start_date}: Pick<Rental, 'start_date'>,
) =>
  sortByDateAsc(
    schedule.filter(other => Date.parse(other.start_date) !== Date.parse(start_date)),
    'start_date',
  )

/** Returns only the dates that the user has changed, as the server expects them. */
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
