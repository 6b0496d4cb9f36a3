import {RENTAL_STATUS_ID, RENTAL_TYPE_ID} from '@/api-types/ids'

/**
 * The statuses of rentals, as the rental screens name them. Their numbers rise from before the start to after the end
 * of a rental, so they can be compared with < and >.
 */
export const RENTAL_STATUS = {
  OPEN: RENTAL_STATUS_ID.NeedsApproval,
  DRAFT: RENTAL_STATUS_ID.Draft,
  PENDING: RENTAL_STATUS_ID.Pending,
  SCHEDULED: RENTAL_STATUS_ID.Scheduled,
  ON_RENT: RENTAL_STATUS_ID.OnRent,
  OFF_RENT: RENTAL_STATUS_ID.OffRent,
  COMPLETED: RENTAL_STATUS_ID.Completed,
  CANCELED: RENTAL_STATUS_ID.Cancelled,
  BILLED: RENTAL_STATUS_ID.Billed,
} as const

/** VELLOQ is a quick rental: the user starts and ends it in the app. */
export const RENTAL_TYPE = {STANDARD: RENTAL_TYPE_ID.Standard, VELLOQ: RENTAL_TYPE_ID.Velloqs} as const
