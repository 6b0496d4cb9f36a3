export type FlagContext = {key: string; kind: string; [attribute: string]: unknown}

/** One client of the feature-flag service, made unconfigured and configured anew for each user. */
export type FlagClient = {
  /** Ends what was configured. To be called once the user has gone: a browser then keeps none of their flags. */
  close(): Promise<void>
  /**
   * Resolves once the flags of this user are known, to whether they are today's: while the service is silent, those kept
   * from before serve.
   */
  configure(config: {mobileKey?: string}, context: FlagContext): Promise<boolean>
  allFlags(): Promise<Record<string, unknown>>
}

export type CreateFlagClient = () => FlagClient
