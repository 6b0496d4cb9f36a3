import {NavigationContext} from '@react-navigation/native'
import {use, useSyncExternalStore} from 'react'

/** Whether the screen in which this is written is the one that the user sees. What lies outside of all screens always is. */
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
