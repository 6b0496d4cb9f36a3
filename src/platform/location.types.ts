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

export type DeviceLocation = {
  /** Whether the device knows its position and the user lets the app have it. */
  hasPermission(): Promise<boolean>
  /** Asks the user, where the device still lets the app ask, and answers as `hasPermission` does. */
  requestPermission(): Promise<boolean>
  /** Always ends: with the position at this moment, or with a `LocationError`. */
  getPosition(): Promise<Fix>
  /** Reports movement while the app is in front, and no failures. Returns how to stop. */
  watch(onFix: (fix: Fix) => void): () => void
  /**
   * Goes on behind other apps, also at rest, and ends with the app. The device shows its user that it does.
   * null: the position is lost for now. Returns how to stop.
   */
  watchInBackground(onFix: (fix: Fix | null) => void): () => void
}
