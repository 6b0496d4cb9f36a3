export type ShareContent =
  {message: string; url?: string; title?: string} | {url: string; message?: string; title?: string}

/** Options of the share sheet. Each phone supports only some of them. */
export type ShareOptions = {
  dialogTitle?: string
  subject?: string
  tintColor?: string
  excludedActivityTypes?: string[]
}

export type ShareAction = {
  action: 'sharedAction' | 'dismissedAction'
  /** The app or action that the user chose, if the phone reports it. */
  activityType?: string | null
}

export type ShareSheet = {
  /** Opens the share sheet. Resolves when the user has chosen something or closed it. */
  open(content: ShareContent, options?: ShareOptions): Promise<ShareAction>
  /** Vibrates so lightly that only the user notices it. */
  tick(): void
}
