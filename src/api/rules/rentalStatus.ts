import {RENTAL_STATUS_ID, RENTAL_TYPE_ID} from '@/api-types/ids'

/** As the rental screens call the statuses. They run from before the start to after the end: compare them as numbers. */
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

/** VELLOQ is the quick rental, which the app's user starts and ends. */
export const RENTAL_TYPE = {STANDARD: RENTAL_TYPE_ID.Standard, VELLOQ: RENTAL_TYPE_ID.Velloqs} as const
