import {useSyncExternalStore} from 'react'
import {AppState} from 'react-native'

function subscribe(onChange: () => void) {
  const changes = AppState.addEventListener('change', onChange)
  return () => changes.remove()
}

/**
 * Returns the state of the app: "active" while it is in the foreground. Android may first report "background" and
 * correct this during the first render.
 */
export const useAppStateChange = () => useSyncExternalStore(subscribe, () => AppState.currentState)
