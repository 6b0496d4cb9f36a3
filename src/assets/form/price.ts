import {isEmpty, readHours} from '@/utils/readings'

/** What a machine has cost, as its form shows it: "12,500.00". It is in US dollars, and written so, for every user. */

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
