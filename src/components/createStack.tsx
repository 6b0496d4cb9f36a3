import type {ParamListBase} from '@react-navigation/native'

// eslint-disable-next-line no-restricted-imports -- this is the place that all others shall use
import {createNativeStackNavigator} from '@react-navigation/native-stack'
import type {ComponentProps} from 'react'

import {inScreenBoundary} from './ScreenBoundary'

/** Creates a stack navigator. If one of its screens fails, the others still work. */
export function createStack<Routes extends ParamListBase>() {
  const Stack = createNativeStackNavigator<Routes>()
  const Navigator = (props: ComponentProps<typeof Stack.Navigator>) => (
    <Stack.Navigator screenLayout={inScreenBoundary} {...props} />
  )
  return {...Stack, Navigator}
}
