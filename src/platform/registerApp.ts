import 'expo'
import type {ComponentType} from 'react'
import {AppRegistry} from 'react-native'

import {followTimeZone} from './followTimeZone'

/** Registers the main component of the app. The native projects start it by its name, which is set in app.config.ts. */
export function registerApp(name: string, component: ComponentType) {
  followTimeZone()
  AppRegistry.registerComponent(name, () => component)
}
