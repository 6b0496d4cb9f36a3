export type DialogChoice = {text: string; style?: 'default' | 'cancel' | 'destructive'}

export type Dialogs = {
  /**
   * Asks the user and resolves with the index of the choice. Closing the dialog counts as the choice with the style
   * "cancel". If there is no such choice, it resolves with -1.
   */
  ask(title: string, message: string, choices: DialogChoice[]): Promise<number>
  /** Cancels the open question when it no longer matters, as after a sign-in. Resolves when its dialog is closed. */
  withdraw(): Promise<void>
  /** Sets the theme of the dialogs. The system draws them and does not know the app's theme. */
  setTheme(theme: 'light' | 'dark'): void
}
