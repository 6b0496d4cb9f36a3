import type {ComponentType, PropsWithChildren} from 'react'

export type LogServiceConfig = {
  clientToken?: string
  applicationId?: string
  env?: string
  versionSuffix?: string
  site: string
  firstPartyHosts: string[]
  trackInteractions: boolean
  trackResources: boolean
  trackErrors: boolean
  nativeCrashReportEnabled: boolean
  telemetrySampleRate: number
}

export type LogAttributes = Record<string, unknown>

/** Error logs and real-user monitoring. Without a client token every operation does nothing. */
export type LogService = {
  initialize(config: LogServiceConfig): Promise<void>
  error(message: string, attributes: LogAttributes): void
  addAction(name: string, attributes: LogAttributes): unknown
  setUser(user: Record<string, unknown>): void
  startTrackingViews(navigationContainer: unknown): void
  stopTrackingViews(navigationContainer: unknown): void
  /** Turns on the tracking of interactions, resources and errors for all components inside it. */
  Provider: ComponentType<PropsWithChildren<{config: LogServiceConfig}>>
}
