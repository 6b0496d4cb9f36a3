import 'expo'
import type {ComponentType} from 'react'
import {AppRegistry} from 'react-native'

/** A browser has no project of its own that would start the component: it runs as soon as it is registered. */
export function registerApp(name: string, component: ComponentType) {
  AppRegistry.registerComponent(name, () => component)
  AppRegistry.runApplication(name, {rootTag: document.getElementById('root')})
}
