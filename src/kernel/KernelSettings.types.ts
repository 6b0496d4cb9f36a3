/** The platform's web addresses for one host, and its identity settings. */
export type HostProperties = {
  quorbel: string
  elogs: string
  login: string
  timetracking?: string
  service?: string
  cv: string
  telematics: string
  cvcontracts: string
  jasper: string
  rentNowLocation: string
  rentalContractOverride: string
  auth0Domain: string
  auth0ClientId: string
}

/** The keys of outside services, under the names that the platform's web products read. The app has its own. */
export type VendorSettings = Partial<
  Record<
    | 'segmentKey'
    | 'segmentKeyAndroid'
    | 'segmentKeyIOS'
    | 'googleMapsKey'
    | 'mapboxKey'
    | 'rollbarClient'
    | 'oneSignalAppId'
    | 'sentry'
    | 'heapId',
    string
  >
>

export type HostSettings = {
  cookieDomain?: string
  api: string
  topics?: string
  cdn: string
  properties: HostProperties
  vendor: VendorSettings
  /** The web front end that a local port stands for. Only local ports have one. */
  mocks?: string
  port?: number
}

export type HostTable = Record<string, HostSettings>

export type PromotionLevel = 'localhost' | 'staging' | 'production'

export type DomainType = 'oem-provider' | 'oem-customer' | 'track-customer'
