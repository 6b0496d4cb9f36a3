import {RENTAL_STATUS, RENTAL_TYPE} from '@/api/rules/rentalStatus'
import type {DeliveryRecord} from '@/api-types/orders'
import type {Rental} from '@/api-types/rentals'
import {groupRows} from '@/components/groupRows'
import {getLocationString, type Location} from '@/utils/locations'
import {type DateInput, toDate} from '@/utils/toDate'

const {ON_RENT, OFF_RENT, CANCELED} = RENTAL_STATUS

export const getGroupName = (location?: Location | null) =>
  location ? location.nickname || getLocationString(location) : 'Unassigned Location'

/** Groups the rentals by the place where they are now. */
export const getRentalsSectionsData = <Row extends Pick<Rental, 'current_location'>>(rentals: Row[]) =>
  groupRows(rentals, ({current_location}) => getGroupName(current_location))

export const isQuick = ({rental_type_id}: Pick<Rental, 'rental_type_id'>) =>
  rental_type_id === RENTAL_TYPE.VELLOQ

const DAY_MS = 86_400_000

/** Returns how long a machine has been away, in days even if it is a long time: "45 days". */
export function countRentalDays(start: DateInput, end: Date) {
  const began = toDate(start)
  if (!began) return undefined
  const days = Math.round((end.getTime() - began.getTime()) / DAY_MS)
  if (days < 1) return 'Less than a day'
  return days === 1 ? '1 day' : `${days} days`
}

/**
 * Whether the rental must still start or end with an inspection and get `nextStatus`. An earlier attempt may have
 * done this already, and a colleague may even have moved the rental on. Also true for a canceled rental: the server then
 * refuses the change, and the user reads why.
 */
export const mustChangeStatus = (
  {rental_status_id: status}: Pick<Rental, 'rental_status_id'>,
  nextStatus?: number,
) => nextStatus !== undefined && (status < nextStatus || status === CANCELED)

/** Whether a delivery was inspected. Before that, the server may send `delivery_details` without any value. */
export function isInspected(delivery?: DeliveryRecord | null) {
  const {delivery_details: details, delivery_photos: photos = []} = delivery ?? {}
  return Boolean(details) && (photos.length > 0 || Object.values(details!).some(value => value !== null))
}

/** Whether an inspection is missing. Only quick rentals need them: one at the start and one at the end. */
const isMissing = (
  rental: Pick<Rental, 'rental_type_id' | 'rental_status_id'>,
  since: number,
  delivery?: DeliveryRecord | null,
) =>
  isQuick(rental) &&
  rental.rental_status_id >= since &&
  rental.rental_status_id !== CANCELED &&
  !isInspected(delivery)

export const isMissingInitialInspection = (rental: Rental) =>
  isMissing(rental, ON_RENT, rental.drop_off_delivery)

export const isMissingFinalInspection = (rental: Rental) =>
  isMissing(rental, OFF_RENT, rental.return_delivery)
