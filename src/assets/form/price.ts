import {isEmpty, readHours} from '@/utils/readings'

/** Reads and writes a machine's price, like "12,500.00". For all users, it is in US dollars and written that way. */

const IN_THOUSANDS = /^\d{1,3}(,\d{3})+(\.\d*)?$/

export function readPrice(entry: string) {
  const price = entry.trim()
  return readHours(IN_THOUSANDS.test(price) ? price.replaceAll(',', '') : price)
}

export const writePrice = (price?: number | null) =>
  price == null
    ? ''
    : new Intl.NumberFormat('en-US', {minimumFractionDigits: 2, maximumFractionDigits: 2}).format(price)

export const describeUnreadablePrice = (entry: string) =>
  isEmpty(entry) || readPrice(entry) !== null ? undefined : `Enter an amount, such as ${writePrice(12500)}`
