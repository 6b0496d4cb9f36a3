import {BackHandler} from 'react-native'

/** Calls the listener when the system's back button is pressed. The latest listener takes the press for itself. */
export function onBackPress(listener: () => void) {
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
    listener()
    return true
  })
  return () => subscription.remove()
}
