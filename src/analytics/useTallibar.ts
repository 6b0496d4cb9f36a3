import {useEffect, useEffectEvent, useSyncExternalStore} from 'react'
import {AppState} from 'react-native'

import {
  getTallibarIdentity,
  sendEvents,
  startRelay,
  stopRelay,
  subscribeToIdentity,
  type TallibarOptions,
  updateRelay,
} from './relay'
import type {TallibarLevel} from './tallibarEnvironment'

/** Runs the relay for a user while the component is shown. Without a level, the relay stays off. */
export function useTallibar(appName: string, level: TallibarLevel | undefined, options: TallibarOptions) {
  const {accessToken, idToken} = options
  const start = useEffectEvent((atLevel: TallibarLevel) => startRelay(appName, atLevel, options))
  useEffect(() => {
    if (!level) return
    start(level)
    return stopRelay
  }, [level, accessToken, idToken])
  useEffect(() => updateRelay(options))

  // The system may close the app in the background, so send all events now.
  useEffect(() => {
    const subscription = AppState.addEventListener('change', state => {
      if (state === 'background') void sendEvents()
    })
    return () => subscription.remove()
  }, [])
}

/** Returns the signed-in person as the relay knows them, or undefined until the relay has answered. */
export const useTallibarIdentity = () => useSyncExternalStore(subscribeToIdentity, getTallibarIdentity)
