import type {CoreConfiguration} from '@datadog/mobile-react-native'
import {AppState} from 'react-native'

import type {LogService, LogServiceConfig} from './logService.types'

type Sdk = typeof import('@datadog/mobile-react-native')

/** The first `initialize` calls `start`, which resolves `started`. Everything reported before then waits for it. */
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
          // On phones, `fetch` comes from Expo and does not use `XMLHttpRequest`, so it must be tracked separately.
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

/** Sends a report in the background and ignores failures, because telemetry must never disturb a screen. */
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
  // Use `DdSdk`, because `DdSdkReactNative` would also add the user's id to the headers of each request. The id
  // contains a space, as in "Ann (7)". To encode it, the SDK needs Node's `Buffer`, which phones don't have, so every
  // request would fail.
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
    // If the user leaves the app with Android's back button, the service stops watching the screens for good, but the
    // app keeps running. So start this again when the user returns.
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
  // This has nothing to do: after `initialize`, the service watches all components.
  Provider: ({children}) => children,
}
