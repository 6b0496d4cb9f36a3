import 'expo'
import type {ComponentType} from 'react'
import {AppRegistry} from 'react-native'

import {pressBySpace} from './pressBySpace'

/** A browser has no project of its own that would start the component: it runs as soon as it is registered. */
export function registerApp(name: string, component: ComponentType) {
  pressBySpace()
  AppRegistry.registerComponent(name, () => component)
  AppRegistry.runApplication(name, {rootTag: document.getElementById('root')})
}
