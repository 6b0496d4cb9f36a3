import type {ExpoConfig} from 'expo/config'
import {randomUUID} from 'node:crypto'

import type {Device} from '../device'
import {expoModules} from './expo'
import {EventEmitter, NativeModule, SharedObject, SharedRef} from './expoClasses'

/** What Expo's packages find in the global scope. */
export const expoRuntime = (device: Device, config: ExpoConfig) => ({
  modules: expoModules(device, config),
  EventEmitter,
  NativeModule,
  SharedObject,
  SharedRef,
  uuidv4: () => randomUUID(),
  getViewConfig: () => null,
})
