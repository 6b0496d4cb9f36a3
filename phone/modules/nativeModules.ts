import type {Device} from '../device'
import {fake} from '../fake'
import type {Renderer} from '../renderer/createRenderer'
import {bluetoothModule} from './bluetooth'
import {libraryModules} from './libraries'
import {logModules} from './logs'
import {pushModule} from './push'
import {reactNativeModules} from './reactNative'
import {webSocketModule} from './webSocket'

/** How the app finds its native modules, but for Expo's. */
export function findNativeModule(device: Device, renderer: Renderer) {
  const modules: Record<string, object> = {
    ...reactNativeModules(device, renderer),
    ...libraryModules(device),
    ...logModules(device),
    BlePlx: bluetoothModule(device),
    OneSignal: pushModule(device),
    WebSocketModule: webSocketModule(device),
  }
  const fakes = new Map<string, object>(
    Object.entries(modules).map(([name, members]) => [
      name,
      fake(name, {addListener() {}, removeListeners() {}, ...members}, device.report),
    ]),
  )
  // For each of these that has no answer, React Native has a default.
  fakes.set('NativeReactNativeFeatureFlagsCxx', {})
  return (name: string) => fakes.get(name) ?? null
}
