import dayjs, {type Dayjs} from 'dayjs'

/** A date in any form: a date object, an ISO 8601 text, milliseconds since 1970, or nothing at all. */
export type DateInput = Date | Dayjs | string | number | null | undefined

/** Returns the value as a date, or undefined if it is missing or can't be read. */
export function toDate(value: DateInput): Date | undefined {
  // Pass null for a missing value, because dayjs reads undefined as the current time.
  const date = dayjs(value ?? null)
  return date.isValid() ? date.toDate() : undefined
}
