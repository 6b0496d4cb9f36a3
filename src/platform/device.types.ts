export type Device = {
  appName: string
  appVersion: string
  /** The app's identifier in the app store. */
  appId: string
  isTablet(): boolean
  lockToPortrait(): Promise<void>
  unlockOrientation(): Promise<void>
}
