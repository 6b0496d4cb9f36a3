import {version} from 'react-native/package.json'

import type {Device} from '../device'
import {ignoring} from '../fake'
import type {Renderer} from '../renderer/createRenderer'

type Done<Value> = (value: Value) => void

const SCALE = 3
const [major, minor, patch] = version.split('.').map(Number)
const REACT_NATIVE_VERSION = {major, minor, patch}

/** Fakes of React Native's modules. The app loads the empty ones when it starts, but never calls them. */
export function reactNativeModules(device: Device, renderer: Renderer): Record<string, object> {
  return {
    AppState: {getConstants: () => ({initialAppState: 'active'}), getCurrentAppState() {}},
    Appearance: {getColorScheme: () => 'light'},
    BlobModule: {addNetworkingHandler() {}},
    DeviceEventManager: {
      invokeDefaultBackPressHandler() {
        device.isLeft = true
      },
    },
    ExceptionsManager: {
      reportException: ({message, componentStack, stack}: any) =>
        device.report([message, componentStack, ...stack.slice(0, 12).map(describeCall)].join('\n')),
    },
    I18nManager: {getConstants: () => ({isRTL: false, doLeftAndRightSwapInRTL: true})},
    ImageLoader: {},
    KeyboardObserver: {},
    NativeDOMCxx: renderer.dom,
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (callback: Done<object>) =>
        device.engine.realm.setTimeout(() => callback({didTimeout: false, timeRemaining: () => 40})),
    },
    NativeMicrotasksCxx: {
      queueMicrotask: (callback: () => void) => queueMicrotask(() => device.engine.call(callback)),
    },
    Networking: {},
    SourceCode: {getConstants: () => ({scriptURL: 'file:///main.jsbundle'})},
    ...(device.kind === 'ios' ? iPhoneModules(device) : androidModules(device)),
  }
}

const describeCall = ({methodName, lineNumber}: {methodName: string; lineNumber: number}) =>
  `  ${methodName}, line ${lineNumber}`

function iPhoneModules({engine, insets, size}: Device) {
  const screen = {...size, scale: SCALE, fontScale: 1}
  return {
    AccessibilityManager: {
      getCurrentReduceMotionState: (done: Done<boolean>) => done(true),
      ...ignoring('announceForAccessibility', 'setAccessibilityFocus'),
    },
    DeviceInfo: {getConstants: () => ({Dimensions: {window: screen, screen}})},
    LinkingManager: {getInitialURL: async () => null},
    NativeAnimatedTurboModule: animations(engine),
    PlatformConstants: {
      getConstants: () => ({
        interfaceIdiom: 'phone',
        osVersion: '18.2',
        systemName: 'iOS',
        reactNativeVersion: REACT_NATIVE_VERSION,
      }),
    },
    SettingsManager: {getConstants: () => ({settings: {}})},
    StatusBarManager: {
      getConstants: () => ({HEIGHT: insets.top}),
      ...ignoring('setStyle', 'setHidden', 'setNetworkActivityIndicatorVisible'),
    },
  }
}

function androidModules({engine, insets, size}: Device) {
  const screen = {
    width: size.width * SCALE,
    height: size.height * SCALE,
    scale: SCALE,
    fontScale: 1,
    densityDpi: 480,
  }
  return {
    AccessibilityInfo: {
      isReduceMotionEnabled: (done: Done<boolean>) => done(true),
      ...ignoring('announceForAccessibility', 'setAccessibilityFocus'),
    },
    DeviceInfo: {
      getConstants: () => ({
        Dimensions: {windowPhysicalPixels: screen, screenPhysicalPixels: screen},
        isEdgeToEdge: true,
      }),
    },
    IntentAndroid: {getInitialURL: async () => null},
    NativeAnimatedModule: animations(engine),
    PermissionsAndroid: {
      requestMultiplePermissions: async (names: string[]) =>
        Object.fromEntries(names.map(name => [name, 'granted'])),
    },
    PlatformConstants: {
      getConstants: () => ({
        Version: 34,
        Release: '14',
        uiMode: 'normal',
        reactNativeVersion: REACT_NATIVE_VERSION,
      }),
    },
    StatusBarManager: {
      getConstants: () => ({HEIGHT: insets.top}),
      ...ignoring('setStyle', 'setHidden', 'setColor', 'setTranslucent'),
    },
  }
}

type Ended = {finished: boolean; value: number}

/** Fakes the native animations. Each animation ends at once with its final value, unless it repeats forever. */
function animations({call}: Device['engine']) {
  const running = new Map<number, Done<Ended>>()
  function end(id: number, ended: Ended) {
    const done = running.get(id)
    running.delete(id)
    if (done) call(done, ended)
  }
  return {
    startAnimatingNode(
      id: number,
      _node: number,
      {iterations, toValue = 0}: {iterations?: number; toValue?: number},
      done: Done<Ended>,
    ) {
      running.set(id, done)
      const goesOnForever = iterations === -1
      if (!goesOnForever) setTimeout(() => end(id, {finished: true, value: toValue}))
    },
    stopAnimation: (id: number) => queueMicrotask(() => end(id, {finished: false, value: 0})),
    ...ignoring(
      'addAnimatedEventToView',
      'connectAnimatedNodeToView',
      'connectAnimatedNodes',
      'createAnimatedNode',
      'disconnectAnimatedNodeFromView',
      'disconnectAnimatedNodes',
      'dropAnimatedNode',
      'finishOperationBatch',
      'getValue',
      'removeAnimatedEventFromView',
      'restoreDefaultValues',
      'setAnimatedNodeValue',
      'startListeningToAnimatedNodeValue',
      'startOperationBatch',
      'stopListeningToAnimatedNodeValue',
    ),
  }
}
