import type {ERROR_CODES} from './locationErrors'

export type Fix = {
  coords: {
    latitude: number
    longitude: number
    /** In metres. */
    accuracy: number | null
    /** In metres. */
    altitude: number | null
    /** In degrees from north. */
    heading: number | null
    /** In metres per second. */
    speed: number | null
  }
  /** ISO 8601. */
  timestamp: string
}

type Watch = (onFix: (fix: Fix) => void, onFailure: (reason: ERROR_CODES) => void) => () => void

export type DeviceLocation = {
  /** Whether the device can find its position and the app may use it. */
  hasPermission(): Promise<boolean>
  /**
   * Asks the user for the permission, if the device still allows that. Resolves with whether the device can find its
   * position and the app may use it.
   */
  requestPermission(): Promise<boolean>
  /**
   * Reports where the device is now, or why that is unknown, and then every movement. It works only while the app is in
   * the foreground. Some devices search for ever if they get no signal, for example in a basement. Returns a function
   * that stops this.
   */
  watch: Watch
  /**
   * Reports the position while the app is in the background, even if the device does not move. It goes on until the app
   * ends, and the device shows this to the user. Returns a function that stops this.
   */
  watchInBackground: Watch
}
