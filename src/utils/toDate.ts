import dayjs, {type Dayjs} from 'dayjs'

/** Whatever may stand for an instant: a date, an ISO 8601 text, milliseconds since 1970, or nothing at all. */
export type DateInput = Date | Dayjs | string | number | null | undefined

/** The instant as a date; nothing when it is missing or can't be read. */
export function toDate(value: DateInput): Date | undefined {
  // The date library takes "undefined" for now.
  const date = dayjs(value ?? null)
  return date.isValid() ? date.toDate() : undefined
}
