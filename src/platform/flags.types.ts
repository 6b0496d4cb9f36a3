export type FlagContext = {key: string; kind: string; [attribute: string]: unknown}

/** A client of the feature-flag service. It is created without settings and configured again for each user. */
export type FlagClient = {
  /** Ends the work for the current user. Call it after a sign-out: in a browser, it also deletes the stored flags. */
  close(): Promise<void>
  /**
   * Loads the flags of this user. Resolves with true if the flags are up to date. Resolves with false if the service
   * did not answer and the flags are those kept from before.
   */
  configure(config: {mobileKey?: string}, context: FlagContext): Promise<boolean>
  allFlags(): Promise<Record<string, unknown>>
}

export type CreateFlagClient = () => FlagClient
