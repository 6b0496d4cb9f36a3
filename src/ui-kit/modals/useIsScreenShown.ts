import {NavigationContext} from '@react-navigation/native'
import {use, useSyncExternalStore} from 'react'

/** Returns whether the user sees the screen that contains this component. Outside of all screens, it returns true. */
export function useIsScreenShown() {
  const navigation = use(NavigationContext)
  const subscribe = (onChange: () => void) => {
    const subscriptions = [
      navigation?.addListener('focus', onChange),
      navigation?.addListener('blur', onChange),
    ]
    return () => subscriptions.forEach(unsubscribe => unsubscribe?.())
  }
  return useSyncExternalStore(subscribe, () => navigation?.isFocused() ?? true)
}
