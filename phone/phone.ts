import {getConfig} from 'expo/config'

import {appName} from '@/app/appName'

import {buildKeys} from '../local-platform/server'
import type {Device, Disk, Kind} from './device'
import {createEngine} from './engine'
import type {Report} from './fake'
import {expoRuntime} from './modules/expoRuntime'
import {findNativeModule} from './modules/nativeModules'
import {createRenderer} from './renderer/createRenderer'
import {loadLayout} from './renderer/layout'
import {followNativeViews} from './renderer/nativeViews'

const SIZES = {ios: {width: 390, height: 844}, android: {width: 412, height: 915}}
const INSETS = {
  ios: {top: 47, bottom: 34, left: 0, right: 0},
  android: {top: 24, bottom: 24, left: 0, right: 0},
}

type Options = {
  kind: Kind
  disk: Disk
  platformUrl: string
  /** If the user starts the app by pressing a notification: the data of this notification. */
  pressedNotification?: object
  report: Report
}

export type App = Awaited<ReturnType<typeof startApp>>

/** Returns the app config of a build. It has no key for the flag service, because tests can't reach this service. */
function readAppConfig(platformUrl: string) {
  const {LAUNCHDARKLY_MOBILE_KEY: _flags, ...keys} = buildKeys(platformUrl)
  Object.assign(process.env, keys, {GOOGLE_MAPS_API_KEY: 'local', FIRST_PARTY_HOSTS: '127.0.0.1'})
  return getConfig('.', {isPublicConfig: true}).exp
}

/** Starts the app on a simulated phone. The app finds the data that it has stored on this phone before. */
export async function startApp(options: Options) {
  const {kind, report} = options
  const engine = createEngine(report)
  const {realm} = engine
  /** Modules of the app that native code can call, by their names. */
  const callable: Record<string, () => any> = {}

  const device: Device = {
    ...options,
    size: SIZES[kind],
    insets: INSETS[kind],
    engine,
    tell: (event, ...values) => engine.call(() => callable.RCTDeviceEventEmitter().emit(event, ...values)),
    setInFront(isInFront) {
      if (kind === 'ios' && !isInFront) device.tell('appStateDidChange', {app_state: 'inactive'})
      device.tell('appStateDidChange', {app_state: isInFront ? 'active' : 'background'})
    },
    tasks: new Set(),
    place: {latitude: 36.18, longitude: -95.92},
    moveTo: async () => {},
    hear() {},
    region: {latitude: 36.1, longitude: -95.9, latitudeDelta: 30, longitudeDelta: 40},
    traces: new Set(),
    dateDialogs: [],
    isLeft: false,
  }
  const renderer = createRenderer(await loadLayout(), device)
  const findModule = findNativeModule(device, renderer)

  Object.assign(realm, {
    RN$Bridgeless: true,
    RN$registerCallableModule: (name: string, load: () => object) => void (callable[name] = load),
    RN$LegacyInterop_UIManager_getConstants: () => ({}),
    RN$LegacyInterop_UIManager_getConstantsForViewManager: () => ({}),
    __nativeComponentRegistry__hasComponent: () => true,
    __turboModuleProxy: findModule,
    nativeModuleProxy: new Proxy(
      {},
      {get: (_, name) => (typeof name === 'string' ? findModule(name) : undefined)},
    ),
    nativeFabricUIManager: renderer.manager,
    expo: expoRuntime(device, readAppConfig(options.platformUrl)),
    // The animation library believes that it runs in Jest, and doesn't use its native code.
    process: {env: {JEST_WORKER_ID: '1'}},
    jest: {},
  })
  const {showKeyboard} = followNativeViews(renderer, device)
  engine.run(`phone/build/${kind}.js`)
  realm.RN$AppRegistry.runApplication(appName.name, {rootTag: 11, initialProps: {}, fabric: true})
  return {device, renderer, showKeyboard}
}
