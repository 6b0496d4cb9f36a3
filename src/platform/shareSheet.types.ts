export type ShareContent =
  {message: string; url?: string; title?: string} | {url: string; message?: string; title?: string}

/** Texts for the sheet itself; each phone knows some of them. */
export type ShareOptions = {
  dialogTitle?: string
  subject?: string
  tintColor?: string
  excludedActivityTypes?: string[]
}

export type ShareAction = {
  action: 'sharedAction' | 'dismissedAction'
  /** What it was shared with, where the phone tells. */
  activityType?: string | null
}

export type ShareSheet = {
  /** Resolves when the user has chosen or closed the sheet. */
  open(content: ShareContent, options?: ShareOptions): Promise<ShareAction>
  /** A touch so light that only the hand that holds the phone notices. */
  tick(): void
}
