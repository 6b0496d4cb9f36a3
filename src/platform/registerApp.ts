import 'expo'
import type {ComponentType} from 'react'
import {AppRegistry} from 'react-native'

/** The phones' own projects start the component that is registered under the name in app.config.ts. */
export function registerApp(name: string, component: ComponentType) {
  AppRegistry.registerComponent(name, () => component)
}
