export type Device = {
  appName: string
  appVersion: string
  /** The app's identifier at its store. */
  appId: string
  isTablet(): boolean
  lockToPortrait(): Promise<void>
  unlockOrientation(): Promise<void>
}
