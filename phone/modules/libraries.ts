import type {Spec as AsyncStorage} from '@react-native-async-storage/async-storage/src/NativeAsyncStorageModule'
import type {Spec as NetInfo} from '@react-native-community/netinfo/src/internal/NativeRNCNetInfo'
import type {Spec as GestureHandler} from 'react-native-gesture-handler/src/specs/NativeRNGestureHandlerModule'
import type {Spec as Maps} from 'react-native-maps/src/specs/NativeAirMapsModule'
import type {Spec as SafeArea} from 'react-native-safe-area-context/src/specs/NativeSafeAreaContext'

import type {Device} from '../device'
import {ignoring} from '../fake'

/** Fakes of other packages' native modules. The app loads the empty ones when it starts, but never calls them. */
export function libraryModules(device: Device): Record<string, object> {
  const {disk, insets, kind, size} = device
  const {storage} = disk

  const asyncStorage: Partial<AsyncStorage> = {
    getAllKeys: done => queueMicrotask(() => done(undefined, [...storage.keys()] as never[])),
    multiGet: (keys, done) =>
      queueMicrotask(() =>
        done(
          undefined,
          keys.map(key => [key, storage.get(key) ?? null!]),
        ),
      ),
    multiSet(pairs, done) {
      pairs.forEach(([key, value]) => storage.set(key, value))
      queueMicrotask(done)
    },
    multiRemove(keys, done) {
      keys.forEach(key => storage.delete(key))
      queueMicrotask(done)
    },
  }
  const netInfo: Partial<NetInfo> = {
    configure() {},
    getCurrentState: async () => ({type: 'wifi', isConnected: true, isInternetReachable: true, details: {}}),
  }
  const safeArea: Partial<SafeArea> = {
    getConstants: () => ({initialWindowMetrics: {insets, frame: {x: 0, y: 0, ...size}}}),
  }
  const gestureHandler: Partial<GestureHandler> = {
    install: () => true,
    ...ignoring(
      'attachGestureHandler',
      'createGestureHandler',
      'dropGestureHandler',
      'flushOperations',
      'updateGestureHandler',
    ),
  }
  const maps: Partial<Maps> = {
    getCamera: async () => ({center: device.region, heading: 0, pitch: 0, zoom: 12, altitude: 1000}),
    async getMapBoundaries() {
      const {latitude, longitude, latitudeDelta, longitudeDelta} = device.region
      return {
        northEast: {latitude: latitude + latitudeDelta / 2, longitude: longitude + longitudeDelta / 2},
        southWest: {latitude: latitude - latitudeDelta / 2, longitude: longitude - longitudeDelta / 2},
      }
    },
  }
  const dateDialog = (mode: 'date' | 'time') => ({
    open: () =>
      new Promise(resolve =>
        device.dateDialogs.push(date => resolve({action: `${mode}SetAction`, timestamp: date.getTime()})),
      ),
    dismiss: async () => false,
  })

  return {
    RNCAsyncStorage: asyncStorage,
    RNCNetInfo: netInfo,
    RNCSafeAreaContext: safeArea,
    RNGestureHandlerModule: gestureHandler,
    RNMapsAirModule: maps,
    RNSModule: {},
    RNSVGRenderableModule: {},
    RNSVGSvgViewModule: {},
    ...(kind === 'android' && {
      RNCDatePicker: dateDialog('date'),
      RNCTimePicker: dateDialog('time'),
      RNCMaterialDatePicker: {},
      RNCMaterialTimePicker: {},
    }),
  }
}
