import type {PermalockStatus} from '@/api-types/time'

export {LOCKED_PERIOD as LOCKED_WARNING} from '@/store/timeTracking'

export const PERMALOCK_STATUS_LOCKED = 'Locked'
export const PERMALOCK_STATUS_PARTIALLY_LOCKED = 'Partially Locked'
export const PERMALOCK_STATUS_NOT_LOCKED = 'Not Locked'
export const LOCKED_PAY_PERIOD_WARNING_TEXT = 'Locked pay period'
export const LOCKED_LABEL = 'Locked'

export function getPermalockStatus({enabled, custom_range}: PermalockStatus = {}) {
  if (!enabled || !custom_range?.locked) return PERMALOCK_STATUS_NOT_LOCKED
  return custom_range.partial ? PERMALOCK_STATUS_PARTIALLY_LOCKED : PERMALOCK_STATUS_LOCKED
}

export const isPermaLocked = (status?: PermalockStatus) =>
  getPermalockStatus(status) !== PERMALOCK_STATUS_NOT_LOCKED
