import {AppState, BackHandler} from 'react-native'

import {logService} from './logService'

// This replaces the SDK. The package that watches the screens is the real one.
jest.mock('@datadog/mobile-react-native', () => ({
  DdSdkReactNative: {initialize: async () => {}},
  CoreConfiguration: class {},
  TrackingConsent: {},
  SdkVerbosity: {},
  InternalLog: {log() {}},
  DdRum: {startView: async () => {}, stopView: async () => {}},
}))

it('tracks the screens again when the user returns after leaving with the back button', async () => {
  const listeners: Record<string, ((state?: string) => unknown)[]> = {change: [], hardwareBackPress: []}
  const listen = (event: string, listener: () => unknown) => {
    listeners[event].push(listener)
    return {remove: () => void listeners[event].splice(listeners[event].indexOf(listener), 1)}
  }
  jest.spyOn(AppState, 'addEventListener').mockImplementation(listen as never)
  jest.spyOn(BackHandler, 'addEventListener').mockImplementation(listen as never)
  const watchers = new Set()
  const container = {
    addListener: (_: string, watcher: unknown) => watchers.add(watcher),
    removeListener: (_: string, watcher: unknown) => watchers.delete(watcher),
    canGoBack: () => false,
    getCurrentRoute: () => ({key: 'Dashboard-1', name: 'Dashboard'}),
  }
  const settle = () => new Promise(resolve => setTimeout(resolve))

  await logService.initialize({clientToken: 'token', firstPartyHosts: []} as never)
  logService.startTrackingViews(container as never)
  await settle()
  listeners.hardwareBackPress.forEach(press => press())
  expect(watchers.size).toBe(0)
  listeners.change.forEach(change => change('active'))
  await settle()
  expect(watchers.size).toBe(1)
})
