export type FlagContext = {key: string; kind: string; [attribute: string]: unknown}

/** One client of the feature-flag service, made unconfigured and configured anew for each user. */
export type FlagClient = {
  close(): Promise<void>
  /** Resolves once the flags of this user are known: today's, or those kept from before if the service is silent. */
  configure(config: {mobileKey?: string}, context: FlagContext): Promise<void>
  allFlags(): Promise<Record<string, unknown>>
}

export type CreateFlagClient = () => FlagClient
