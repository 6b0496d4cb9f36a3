import type {ExpoConfig} from 'expo/config'
import {randomUUID} from 'node:crypto'

import type {Device} from '../device'
import {expoModules} from './expo'
import {EventEmitter, NativeModule, SharedObject, SharedRef} from './expoClasses'

/** Returns the global object `expo`, which Expo's packages use. */
export const expoRuntime = (device: Device, config: ExpoConfig) => ({
  modules: expoModules(device, config),
  EventEmitter,
  NativeModule,
  SharedObject,
  SharedRef,
  uuidv4: () => randomUUID(),
  getViewConfig: () => null,
})
