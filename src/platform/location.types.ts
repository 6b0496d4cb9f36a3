import type {ERROR_CODES} from './locationErrors'

export type Fix = {
  coords: {
    latitude: number
    longitude: number
    /** Metres, like the altitude. */
    accuracy: number | null
    altitude: number | null
    /** Degrees from north. */
    heading: number | null
    /** Metres a second. */
    speed: number | null
  }
  /** ISO 8601. */
  timestamp: string
}

type Watch = (onFix: (fix: Fix) => void, onFailure: (reason: ERROR_CODES) => void) => () => void

export type DeviceLocation = {
  /** Whether the device knows its position and the user lets the app have it. */
  hasPermission(): Promise<boolean>
  /** Asks the user, where the device still lets the app ask, and answers as `hasPermission` does. */
  requestPermission(): Promise<boolean>
  /**
   * While the app is in front: tells where the device is now, or why nobody knows, and after that reports movement.
   * In a basement some devices search for ever. Returns how to stop.
   */
  watch: Watch
  /**
   * Reports while other apps are in front, also at rest, until the app ends; the device shows its user that it does.
   * Returns how to stop.
   */
  watchInBackground: Watch
}
