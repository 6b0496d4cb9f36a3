export type Links = {
  /** Returns the address that launched the app. It stays the same until the app ends. */
  getLaunchUrl(): Promise<string | null>
  /** Calls the listener with each address that opens the running app. Returns a function that stops this. */
  onUrl(listener: (url: string) => void): () => void
  canOpenUrl(url: string): Promise<boolean>
  openUrl(url: string): Promise<void>
}
