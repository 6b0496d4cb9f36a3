import {BuildConfig} from '@/config/BuildConfig'

import {GRAVENOR, NZ} from './brands'
import type {HostProperties, HostSettings, HostTable, VendorSettings} from './KernelSettings.types'

const NO_CLIENT_ID = ''

const WEB_VENDOR: VendorSettings = {segmentKey: '', googleMapsKey: '', mapboxKey: '', rollbarClient: ''}
const NATIVE_VENDOR: VendorSettings = {
  segmentKeyAndroid: '',
  segmentKeyIOS: '',
  googleMapsKey: '',
  mapboxKey: '',
  rollbarClient: '',
  oneSignalAppId: '',
}
const APP_VENDOR: VendorSettings = {...NATIVE_VENDOR, sentry: '', heapId: ''}

/** Makes the table of all hosts of one stage. Both stages have hosts for the same purposes, in the same order. */
function webHosts(stage: 'production' | 'staging', appHost: string): HostTable {
  const isStaging = stage === 'staging'
  const at = (host: string) => (isStaging ? `staging-${host}` : host)
  const site = (host: string) => `https://${at(host)}`

  const quorbel = site('app.quorbel.example')
  const nzProduct = site(`app.${NZ}`)
  const nzSite = site('corvane-nz.example')

  const properties: HostProperties = {
    quorbel,
    elogs: `${quorbel}/e-logs`,
    login: `${quorbel}/login`,
    timetracking: `${quorbel}/time-tracking`,
    ...(isStaging && {service: site('service.quorbel.example')}),
    cv: 'https://www.corvane.example',
    telematics: 'https://telematics.corvane.example',
    cvcontracts: site('contracts.corvane.example'),
    jasper: `${site('reports.quorbel.example')}/jasperserver-pro`,
    rentNowLocation: site('rent.quorbel.example'),
    rentalContractOverride: '',
    auth0Domain: at('login.quorbel.example'),
    auth0ClientId: NO_CLIENT_ID,
  }
  const common: HostSettings = {
    cookieDomain: '.quorbel.example',
    api: site('api.corvane.example'),
    topics: `wss://${at('topics.corvane.example')}`,
    cdn: site('cdn.corvane.example'),
    properties,
    vendor: WEB_VENDOR,
  }

  const corvane: HostSettings = {
    ...common,
    cookieDomain: '.corvane.example',
    properties: {
      ...properties,
      jasper: `${site('reports.corvane.example')}/jasperserver-pro`,
      auth0Domain: at('corvane.login.example'),
    },
  }

  const gravenor: HostSettings = {
    ...common,
    cookieDomain: `.${GRAVENOR}`,
    ...(isStaging && {topics: undefined}),
    properties: {
      ...corvane.properties,
      quorbel: '',
      elogs: '',
      login: '',
      timetracking: '',
      service: undefined,
      telematics: '',
      cvcontracts: '',
      jasper: `${site(`reports.${GRAVENOR}`)}/jasperserver-pro`,
      rentNowLocation: '',
    },
  }

  const nzProperties: HostProperties = {
    ...corvane.properties,
    elogs: '',
    service: undefined,
    cv: 'https://corvane-nz.example',
    telematics: 'https://corvane-nz.example',
    cvcontracts: site('contracts.corvane-nz.example'),
    rentNowLocation: `${nzSite}/booknow`,
    rentalContractOverride: `${nzSite}/rental-terms-and-conditions`,
  }
  const nzEdition: HostSettings = {
    ...common,
    cookieDomain: `.${NZ}`,
    properties: {
      ...nzProperties,
      quorbel: nzProduct,
      login: `${nzProduct}/login`,
      timetracking: `${nzProduct}/time-tracking`,
      jasper: `${site(`reports.${NZ}`)}/jasperserver-pro`,
    },
  }
  const corvaneNz: HostSettings = {
    ...common,
    cookieDomain: '.corvane-nz.example',
    api: `${nzSite}/api/v2`,
    topics: `wss://${at('topics.corvane-nz.example')}`,
    cdn: site('cdn.corvane-nz.example'),
    properties: {
      ...nzProperties,
      quorbel: `${nzSite}/manage/`,
      login: `${nzSite}/login`,
      timetracking: undefined,
      telematics: 'https://telematics.corvane-nz.example',
    },
  }

  return {
    [at('app.quorbel.example')]: common,
    [GRAVENOR]: gravenor,
    [NZ]: nzEdition,
    [at('corvane.example')]: corvane,
    [at('admin.corvane.example')]: corvane,
    [at('corvane-nz.example')]: corvaneNz,
    [at('contracts.corvane.example')]: {...corvane, topics: undefined, vendor: {segmentKey: ''}},
    [at('contracts.corvane-nz.example')]: {
      ...corvaneNz,
      properties: {...corvaneNz.properties, quorbel: `${nzSite}/manage`, jasper: properties.jasper},
      vendor: isStaging ? {} : {segmentKey: ''},
    },
    // The app has no host of its own. The build settings name its servers.
    [appHost]: {
      ...common,
      cookieDomain: undefined,
      api: BuildConfig.apiUrl ?? '',
      cdn: BuildConfig.cdnUrl ?? '',
      vendor: APP_VENDOR,
    },
    [at('rent.quorbel.example')]: common,
    [at('service.quorbel.example')]: common,
  }
}

export const PRODUCTION_HOSTS = webHosts('production', 'mobile-prod')
export const STAGING_HOSTS = webHosts('staging', 'mobile-dev')

export const DEFAULT_HOST_SETTINGS = STAGING_HOSTS['staging-app.quorbel.example']

/** Each port of a developer's machine stands for one web front end. */
const LOCAL_FRONT_ENDS = [
  [8000, 'staging-app.quorbel.example'],
  [8010, 'staging-app.quorbel.example/e-logs'],
  [8020, 'staging-app.quorbel.example/login'],
  [8030, 'staging-app.quorbel.example/time-tracking'],
  [8040, 'staging-rent.quorbel.example'],
  [8050, 'staging-service.quorbel.example'],
] as const

export const LOCALHOST_HOSTS: HostTable = Object.fromEntries(
  LOCAL_FRONT_ENDS.map(([port, mocks]) => [
    `localhost:${port}`,
    {
      ...DEFAULT_HOST_SETTINGS,
      cookieDomain: '',
      properties: {
        ...DEFAULT_HOST_SETTINGS.properties,
        quorbel: 'http://localhost:8000',
        elogs: 'http://localhost:8010',
        login: 'http://localhost:8020/',
        timetracking: 'http://localhost:8030',
        rentNowLocation: 'http://localhost:8040',
        service: 'http://localhost:8050',
      },
      vendor: {...NATIVE_VENDOR, segmentKey: ''},
      mocks,
      port,
    },
  ]),
)
