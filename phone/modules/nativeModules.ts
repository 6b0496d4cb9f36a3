import type {Device} from '../device'
import {fake} from '../fake'
import type {Renderer} from '../renderer/createRenderer'
import {bluetoothModule} from './bluetooth'
import {libraryModules} from './libraries'
import {logModules} from './logs'
import {pushModule} from './push'
import {reactNativeModules} from './reactNative'
import {webSocketModule} from './webSocket'

/** Makes the function with which the app finds a native module by its name. Expo's modules are found in another way. */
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
  // An empty module: React Native has a default for each feature flag that is missing.
  fakes.set('NativeReactNativeFeatureFlagsCxx', {})
  return (name: string) => fakes.get(name) ?? null
}
