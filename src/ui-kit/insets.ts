import {use} from 'react'
import {Dimensions} from 'react-native'
import {initialWindowMetrics, SafeAreaInsetsContext} from 'react-native-safe-area-context'

const NONE = {top: 0, right: 0, bottom: 0, left: 0}

/** The edges that the device keeps for itself; none outside the app's root, as in a test. */
export const useInsets = () => use(SafeAreaInsetsContext) ?? NONE

/** With these the app draws at once; else it would wait for a first measurement, which may still correct them. */
export const firstMetrics = initialWindowMetrics ?? {
  frame: {x: 0, y: 0, ...Dimensions.get('window')},
  insets: NONE,
}
