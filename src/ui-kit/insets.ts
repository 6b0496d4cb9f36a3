import {use} from 'react'
import {Dimensions} from 'react-native'
import {initialWindowMetrics, SafeAreaInsetsContext} from 'react-native-safe-area-context'

const NONE = {top: 0, right: 0, bottom: 0, left: 0}

/** Returns how much space the device needs at each edge of the screen. It is 0 outside the app's root, as in a test. */
export const useInsets = () => use(SafeAreaInsetsContext) ?? NONE

/**
 * The first sizes of the window and its edges. Without them, the app would wait for a measurement before it draws
 * anything. That measurement may still correct them.
 */
export const firstMetrics = initialWindowMetrics ?? {
  frame: {x: 0, y: 0, ...Dimensions.get('window')},
  insets: NONE,
}
