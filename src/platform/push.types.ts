export type PushNotification = {additionalData?: unknown; [other: string]: unknown}

/** The push service. Without an app id every operation does nothing. */
export type Push = {
  setLogLevel(console: number, alert: number): void
  setAppId(appId: string | undefined): void
  askPermission(): Promise<boolean>
  /** Sets the function that is called when the user opens a notification. It replaces the previous function. */
  setOpenedHandler(handler: (notification: PushNotification) => void): void
  /**
   * Sets the function that is called when a notification arrives while the app is in the foreground. It replaces the
   * previous function. The phone shows the notification itself.
   */
  setForegroundHandler(handler: (notification: PushNotification) => PushNotification): void
  /** Resolves with the subscription id of this device, as soon as the service has created it. */
  getSubscriptionId(): Promise<string | undefined>
  setExternalUserId(userId: string): void
  /** Also removes the notifications that the phone still shows: the next user must not read them. */
  removeExternalUserId(): void
}
