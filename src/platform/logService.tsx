import type {CoreConfiguration} from '@datadog/mobile-react-native'
import {AppState} from 'react-native'

import type {LogService, LogServiceConfig} from './logService.types'

type Sdk = typeof import('@datadog/mobile-react-native')

/** Settled by the first `initialize`; what is reported before then waits for it. */
let start: (sdk: Promise<Sdk>) => void
let started: Promise<Sdk> | undefined = new Promise(resolve => (start = resolve))

let returns: ReturnType<typeof AppState.addEventListener> | undefined

function toServiceConfig(sdk: Sdk, config: LogServiceConfig): CoreConfiguration {
  const {clientToken = '', env = '', site, versionSuffix} = config
  return new sdk.CoreConfiguration(clientToken, env, sdk.TrackingConsent.GRANTED, {
    site,
    versionSuffix,
    verbosity: sdk.SdkVerbosity.DEBUG,
    logsConfiguration: {},
    rumConfiguration: config.applicationId
      ? {
          applicationId: config.applicationId,
          trackInteractions: config.trackInteractions,
          trackResources: config.trackResources,
          // On phones `fetch` is Expo's, with no `XMLHttpRequest` underneath.
          trackFetchResources: config.trackResources,
          trackErrors: config.trackErrors,
          nativeCrashReportEnabled: config.nativeCrashReportEnabled,
          telemetrySampleRate: config.telemetrySampleRate,
          firstPartyHosts: config.firstPartyHosts.map(match => ({
            match,
            propagatorTypes: [sdk.PropagatorType.DATADOG, sdk.PropagatorType.TRACECONTEXT],
          })),
        }
      : undefined,
  })
}

async function load(config: LogServiceConfig) {
  const sdk = await import('@datadog/mobile-react-native')
  await sdk.DdSdkReactNative.initialize(toServiceConfig(sdk, config))
  return sdk
}

/** Reporting neither waits nor fails: telemetry never disturbs a screen. */
function report(call: (sdk: Sdk) => unknown) {
  started?.then(call).catch(() => {})
}

export const logService: LogService = {
  async initialize(config) {
    if (!config.clientToken) {
      started = undefined
      return
    }
    const loading = load(config)
    start(loading)
    await loading
  },
  error: (message, attributes) => report(({DdLogs}) => DdLogs.error(message, attributes)),
  addAction: (name, attributes) =>
    report(({DdRum, RumActionType}) => DdRum.addAction(RumActionType.CUSTOM, name, attributes)),
  // `DdSdkReactNative` would also have each request bear the id. To encode the space in it takes Node's `Buffer`, which
  // phones lack: no request would go out any more.
  setUser({id, name, email, ...extraInfo}) {
    report(({DdSdk}) =>
      id ? DdSdk.setUserInfo({id: String(id), name, email, extraInfo}) : DdSdk.clearUserInfo(),
    )
  },
  startTrackingViews(container) {
    const track = () =>
      report(async () => {
        const {DdRumReactNavigationTracking} = await import('@datadog/mobile-react-navigation')
        DdRumReactNavigationTracking.startTrackingViews(container as never)
      })
    track()
    // Where Android's back button leads out of the app, the service stops for good. The app lives on.
    returns?.remove()
    returns = AppState.addEventListener('change', state => {
      if (state === 'active') track()
    })
  },
  stopTrackingViews(container) {
    returns?.remove()
    report(async () => {
      const {DdRumReactNavigationTracking} = await import('@datadog/mobile-react-navigation')
      DdRumReactNavigationTracking.stopTrackingViews(container as never)
    })
  },
  // Once initialised, the service watches everything that is drawn.
  Provider: ({children}) => children,
}
