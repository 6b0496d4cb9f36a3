import {deviceLocation} from '@/platform/location'
import type {Fix} from '@/platform/location.types'
import {ERROR_CODES, LocationError} from '@/platform/LocationError'

import {type LocationState, NOT_KNOWN_YET} from './LocationContext'

export const ERROR_MESSAGES: Record<ERROR_CODES, string> = {
  [ERROR_CODES.LOCATION_UNKNOWN]: 'Location Unknown.',
  [ERROR_CODES.LOCATION_PERMISSION_DENIED]: 'Location Permission Denied.',
  [ERROR_CODES.NETWORK_ERROR]: 'Network Error.',
  [ERROR_CODES.LOCATION_TIMEOUT]: 'Location Timeout.',
  [ERROR_CODES.LOCATION_REQUEST_CANCELLED]: 'Location Request Cancelled.',
}

// A search may take half a minute, and no fix shall be older than two.
const ASK_EVERY_MS = 90_000
const OLD_AFTER_MS = 120_000

export const at = (location: Fix): LocationState => ({location, errorMessage: null})
export const lost = (reason: ERROR_CODES): LocationState => ({
  location: null,
  errorMessage: ERROR_MESSAGES[reason],
})

const DENIED = lost(ERROR_CODES.LOCATION_PERMISSION_DENIED)

/** With the permission back, or the app after a while behind others, this no longer holds. */
const isOutdated = ({location, errorMessage}: LocationState) =>
  errorMessage === DENIED.errorMessage ||
  (location !== null && Date.now() - Date.parse(location.timestamp) > OLD_AFTER_MS)

type Report = (next: LocationState | ((held: LocationState) => LocationState)) => void

/**
 * Follows the device until the returned function is called. Watching alone would leave a phone at rest with a fix
 * that grows old, and a failure unnoticed: so it is asked for its position, too.
 */
export function followPosition(onChange: Report, askUser: () => Promise<boolean>) {
  let isOver = false
  let stopWatching: (() => void) | undefined
  let lastFixAt = 0

  const report: Report = next => {
    if (!isOver) onChange(next)
  }

  function take(fix: Fix) {
    lastFixAt = Date.now()
    report(at(fix))
  }

  function endWatch() {
    stopWatching?.()
    stopWatching = undefined
  }

  async function isAllowed() {
    if (await deviceLocation.hasPermission()) return true
    report(DENIED)
    return askUser()
  }

  async function ask() {
    const askedAt = Date.now()
    try {
      if (!(await isAllowed())) return endWatch()
      if (isOver) return
      report(held => (isOutdated(held) ? NOT_KNOWN_YET : held))
      stopWatching ??= deviceLocation.watch(take)
      take(await deviceLocation.getPosition())
    } catch (error) {
      if (lastFixAt >= askedAt) return
      // What failed may have ended the watch as well.
      endWatch()
      report(lost(error instanceof LocationError ? error.code : ERROR_CODES.LOCATION_UNKNOWN))
    }
  }

  void ask()
  const timer = setInterval(ask, ASK_EVERY_MS)
  return () => {
    isOver = true
    clearInterval(timer)
    endWatch()
  }
}
