import {useEffect, useState} from 'react'
import {AppState} from 'react-native'

/** "active" while the app is in front. */
export function useAppStateChange() {
  const [state, setState] = useState(AppState.currentState)
  useEffect(() => {
    const changes = AppState.addEventListener('change', setState)
    return () => changes.remove()
  }, [])
  return state
}
