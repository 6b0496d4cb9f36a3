import type {ExpoConfig} from 'expo/config'
import {createHash, randomFillSync} from 'node:crypto'

import type {Device} from '../device'
import {fake} from '../fake'
import {NativeModule} from './expoClasses'
import {fetchModule} from './fetch'
import {fileSystemModule} from './files'
import {locationModules} from './location'
import {photoModules} from './photos'
import {signInBrowser} from './signInBrowser'

/** Fakes of Expo's native modules. The app loads the empty ones when it starts, but never calls them. */
export function expoModules(device: Device, config: ExpoConfig): Record<string, object> {
  const {disk, engine, kind, report} = device
  const {secrets} = disk

  /** Modules that have only values and no functions. */
  const constants = {
    ExpoApplication: {applicationId: config.android?.package, nativeApplicationVersion: config.version},
    ExpoDevice: {deviceType: 1, isDevice: true},
    ExpoUpdates: {isEnabled: false, initialContext: {}},
    ExponentConstants: {manifest: kind === 'ios' ? config : JSON.stringify(config)},
  }
  const modules = {
    ...locationModules(device),
    ...photoModules(device),
    ExpoAsset: {},
    ExpoCamera: {},
    ExpoCrypto: {
      digestStringAsync: async (algorithm: string, text: string, {encoding}: {encoding: 'hex' | 'base64'}) =>
        createHash(algorithm.replace('-', '')).update(text).digest(encoding),
      getRandomValues: randomFillSync,
    },
    ExpoCryptoAES: {},
    ExpoFetchModule: fetchModule(engine.realm),
    ExpoFontLoader: {},
    ExpoLinearGradient: {},
    ExpoScreenOrientation: {lockAsync: async () => {}},
    ExpoSecureStore: {
      getValueWithKeyAsync: async (key: string) => secrets.get(key) ?? null,
      setValueWithKeyAsync: async (value: string, key: string) => void secrets.set(key, value),
      deleteValueWithKeyAsync: async (key: string) => void secrets.delete(key),
    },
    ExpoSplashScreen: {},
    ExpoTextExtractor: {},
    ExpoWebBrowser: signInBrowser(device),
    FileSystem: fileSystemModule(disk.folder),
  }
  const all = Object.entries({...constants, ...modules}).map(([name, members]) => {
    const module = Object.assign(new NativeModule(), members)
    return [name, name in constants ? module : fake(name, module, report)]
  })
  return Object.fromEntries(all)
}
