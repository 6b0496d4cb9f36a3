import {BackHandler} from 'react-native'

/** Asks the listener when the system's back button is pressed. The latest one that says yes keeps the press for itself. */
export function onBackPress(listener: () => boolean) {
  const subscription = BackHandler.addEventListener('hardwareBackPress', listener)
  return () => subscription.remove()
}
