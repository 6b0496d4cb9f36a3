import {useSyncExternalStore} from 'react'
import {AppState} from 'react-native'

function subscribe(onChange: () => void) {
  const changes = AppState.addEventListener('change', onChange)
  return () => changes.remove()
}

/** "active" while the app is in front. Android may begin with "background", and correct it during the first draw. */
export const useAppStateChange = () => useSyncExternalStore(subscribe, () => AppState.currentState)
