import {BackHandler} from 'react-native'

/**
 * Calls the listener when the system's back button is pressed. The latest listener is called first. If a listener
 * returns true, the earlier ones are not called. Returns a function that removes the listener.
 */
export function onBackPress(listener: () => boolean) {
  const subscription = BackHandler.addEventListener('hardwareBackPress', listener)
  return () => subscription.remove()
}
