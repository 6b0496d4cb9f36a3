import type {ServiceInterval, UpcomingServiceInterval} from '@/api-types/maintenance'
import {colors} from '@/ui-kit/colors'
import {formatDate} from '@/utils/LocaleSettings'
import {localizeUnit, Units} from '@/utils/units'

/** How much of a service interval is used, and when its next service is due. */

type Interval = UpcomingServiceInterval
type Lengths = Pick<ServiceInterval, 'time_interval' | 'usage_interval'>

const HOURS_IN_WEEK = 168
const DAYS_IN_WEEK = 7
const DAYS_IN_MONTH = 146_097 / 4800

const monthsToWeeks = (months: number) => Math.round(months * DAYS_IN_MONTH) / DAYS_IN_WEEK

const TO_WEEKS: Partial<Record<string, (length: number) => number>> = {
  hour: hours => hours / HOURS_IN_WEEK,
  day: days => days / DAYS_IN_WEEK,
  week: weeks => weeks,
  month: monthsToWeeks,
  year: years => monthsToWeeks(12 * years),
}

/** Converts miles to the unit that the user's company uses. */
const localizeMiles = (miles: number) => Math.round(localizeUnit(Units.MILE, miles).value)

export const isOverdue = ({percentage_used}: Interval) => Number(percentage_used) > 1

/** Returns a text like "12 weeks left" or "35 hours overdue", or undefined if nobody knows how much is left. */
export function getIntervalRemaining(interval: Interval, {time_interval, usage_interval}: Lengths) {
  const {time_interval_id, usage_interval_id, percentage_used} = interval
  if (percentage_used == null) return undefined
  // Always positive: `isOverdue` decides between "left" and "overdue", because 0 weeks can be either.
  const lengthLeft = (whole: number) => Math.abs(whole - whole * percentage_used)

  if (time_interval_id) {
    const toWeeks = TO_WEEKS[time_interval?.unit?.name?.toLowerCase().replace(/s$/, '') ?? '']
    if (!time_interval || !toWeeks) return undefined
    const weeks = Math.trunc(toWeeks(lengthLeft(time_interval.value)))
    return `${weeks} weeks ${isOverdue(interval) ? 'overdue' : 'left'}`
  }
  if (usage_interval_id && usage_interval) {
    const {value, unit} = usage_interval
    const left = Math.trunc(lengthLeft(value))
    const amount =
      unit?.abbreviation === Units.MILE
        ? `${localizeMiles(left)} ${localizeUnit(Units.MILE, 0).longUnit}s`
        : `${left} ${unit?.name?.toLowerCase() ?? ''}`.trim()
    return `${amount} ${isOverdue(interval) ? 'overdue' : 'remaining'}`
  }
}

/** Returns the date or the meter reading at which a service was or will be due. */
function getDuePoint(
  point: number | null,
  {time_interval_id, usage_interval_id}: Interval,
  lengths: Lengths,
) {
  if (point == null) return undefined
  if (time_interval_id) return formatDate(point * 1000, {month: 'short', day: 'numeric', year: 'numeric'})
  if (!usage_interval_id) return undefined
  if (lengths.usage_interval?.unit?.abbreviation === Units.MILE) return String(localizeMiles(point))
  return String(Math.round(point * 100) / 100) // the server's sums may end in many decimals
}

export const getPreviousInterval = (interval: Interval, lengths: Lengths) =>
  getDuePoint(interval.previous_interval, interval, lengths)

export const getNextInterval = (interval: Interval, lengths: Lengths) =>
  getDuePoint(interval.next_interval, interval, lengths)

/** Returns the filled part of the bar, from 0 to 100. */
export const getPercentage = ({percentage_used}: Interval) =>
  Math.min(100, Math.max(0, Math.trunc(Number(((percentage_used ?? 0) * 100).toFixed(2)))))

export function getStrokeColor({trigger_exceeded, warn_exceeded}: Interval) {
  if (trigger_exceeded) return colors.$color_primary_red
  return warn_exceeded ? colors.$color_primary_yellow : colors.$color_primary_blue
}
