export type DialogChoice = {text: string; style?: 'default' | 'cancel' | 'destructive'}

export type Dialogs = {
  /** Resolves with the index of the choice; closing the dialog counts as its "cancel" choice, else -1. */
  ask(title: string, message: string, choices: DialogChoice[]): Promise<number>
  /** The system draws the dialogs, and knows nothing of the app's theme. */
  setTheme(theme: 'light' | 'dark'): void
}
