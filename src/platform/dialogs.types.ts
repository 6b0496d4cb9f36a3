export type DialogChoice = {text: string; style?: 'default' | 'cancel' | 'destructive'}

export type Dialogs = {
  /** Resolves with the index of the choice; closing the dialog counts as its "cancel" choice, else -1. */
  ask(title: string, message: string, choices: DialogChoice[]): Promise<number>
  /**
   * Takes back the open question, as if it had been cancelled: whoever was asked has gone, or to another screen.
   * Resolves once its window is closed.
   */
  withdraw(): Promise<void>
  /** The system draws the dialogs, and knows nothing of the app's theme. */
  setTheme(theme: 'light' | 'dark'): void
}
