import 'expo'
import type {ComponentType} from 'react'
import {AppRegistry} from 'react-native'

import {pressBySpace} from './pressBySpace'

/** Registers and starts the main component of the app. On phones, the native projects start it. */
export function registerApp(name: string, component: ComponentType) {
  pressBySpace()
  AppRegistry.registerComponent(name, () => component)
  AppRegistry.runApplication(name, {rootTag: document.getElementById('root')})
}
