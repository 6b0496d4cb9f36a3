export type Links = {
  /** The address that launched the app; the same for the whole run. */
  getLaunchUrl(): Promise<string | null>
  /** Hears of each address that opens the running app. Returns how to stop. */
  onUrl(listener: (url: string) => void): () => void
  canOpenUrl(url: string): Promise<boolean>
  openUrl(url: string): Promise<void>
}
