import {deviceLocation} from '@/platform/location'
import type {Fix} from '@/platform/location.types'
import {ERROR_CODES} from '@/platform/locationErrors'

import {type LocationState, NOT_KNOWN_YET} from './LocationContext'

export const ERROR_MESSAGES: Record<ERROR_CODES, string> = {
  [ERROR_CODES.LOCATION_UNKNOWN]: 'Location Unknown.',
  [ERROR_CODES.LOCATION_PERMISSION_DENIED]: 'Location Permission Denied.',
  [ERROR_CODES.NETWORK_ERROR]: 'Network Error.',
  [ERROR_CODES.LOCATION_TIMEOUT]: 'Location Timeout.',
  [ERROR_CODES.LOCATION_REQUEST_CANCELLED]: 'Location Request Cancelled.',
}

// A shown position is at most two minutes old: 90 seconds until the next search, and 30 seconds for the search.
const GIVE_UP_AFTER_MS = 30_000
const ASK_AGAIN_AFTER_MS = 90_000
const OLD_AFTER_MS = GIVE_UP_AFTER_MS + ASK_AGAIN_AFTER_MS
const TRY_AGAIN_AFTER_MS = 10_000

export const at = (location: Fix): LocationState => ({location, errorMessage: null})
export const lost = (reason: ERROR_CODES): LocationState => ({
  location: null,
  errorMessage: ERROR_MESSAGES[reason],
})

const DENIED = lost(ERROR_CODES.LOCATION_PERMISSION_DENIED)

/** Whether a state is out of date: its position is old, or it says "denied" though the app has the permission now. */
const isOutdated = ({location, errorMessage}: LocationState) =>
  errorMessage === DENIED.errorMessage ||
  (location !== null && Date.now() - Date.parse(location.timestamp) > OLD_AFTER_MS)

type Report = (next: LocationState | ((held: LocationState) => LocationState)) => void

/**
 * Reports the device's position until the returned function is called. A watch reports only movement, so it is
 * restarted from time to time. Otherwise the position of a phone at rest would grow old, and a failure would go
 * unnoticed.
 */
export function watchPosition(onChange: Report, askUser: () => Promise<boolean>) {
  let isOver = false
  let endWatch = () => {}
  let timer: ReturnType<typeof setTimeout> | undefined

  async function isAllowed() {
    if (await deviceLocation.hasPermission()) return true
    endWatch()
    if (!isOver) onChange(DENIED)
    return askUser()
  }

  /** Starts a watch. Resolves to whether it has found the position. Never resolves if the watch is ended before. */
  const beginWatch = () =>
    new Promise<boolean>(resolve => {
      endWatch()
      let isEnded = false
      function answer(next: LocationState) {
        if (isEnded) return
        clearTimeout(search)
        onChange(next)
        resolve(next.location !== null)
      }
      const search = setTimeout(() => answer(lost(ERROR_CODES.LOCATION_TIMEOUT)), GIVE_UP_AFTER_MS)
      const stop = deviceLocation.watch(
        fix => answer(at(fix)),
        reason => answer(lost(reason)),
      )
      endWatch = () => {
        isEnded = true
        clearTimeout(search)
        stop()
      }
    })

  async function ask() {
    const isPermitted = await isAllowed()
    if (isOver || !isPermitted) return false
    onChange(held => (isOutdated(held) ? NOT_KNOWN_YET : held))
    return beginWatch()
  }

  async function keepAsking() {
    const isKnown = await ask().catch(() => {
      if (!isOver) onChange(lost(ERROR_CODES.LOCATION_UNKNOWN))
      return false
    })
    if (!isOver) timer = setTimeout(keepAsking, isKnown ? ASK_AGAIN_AFTER_MS : TRY_AGAIN_AFTER_MS)
  }

  void keepAsking()
  return () => {
    isOver = true
    clearTimeout(timer)
    endWatch()
  }
}
