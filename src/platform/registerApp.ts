import 'expo'
import type {ComponentType} from 'react'
import {AppRegistry} from 'react-native'

/** Registers the main component of the app. The native projects start it by its name, which is set in app.config.ts. */
export function registerApp(name: string, component: ComponentType) {
  AppRegistry.registerComponent(name, () => component)
}
