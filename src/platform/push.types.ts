export type PushNotification = {additionalData?: unknown; [other: string]: unknown}

/** The push service. Without an app id every operation does nothing. */
export type Push = {
  setLogLevel(console: number, alert: number): void
  setAppId(appId: string | undefined): void
  askPermission(): Promise<boolean>
  /** The latest handler replaces the one before. */
  setOpenedHandler(handler: (notification: PushNotification) => void): void
  /** What the handler returns is shown; the latest handler replaces the one before. */
  setForegroundHandler(handler: (notification: PushNotification) => PushNotification): void
  /** This device's subscription, as soon as the service has given one. */
  getSubscriptionId(): Promise<string | undefined>
  setExternalUserId(userId: string): void
  removeExternalUserId(): void
}
