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

/** Runs the relay for a user, for as long as the component is shown. Without a level it stays off. */
export function useTallibar(appName: string, level: TallibarLevel | undefined, options: TallibarOptions) {
  const {accessToken, idToken} = options
  const start = useEffectEvent((atLevel: TallibarLevel) => startRelay(appName, atLevel, options))
  useEffect(() => {
    if (!level) return
    start(level)
    return stopRelay
  }, [level, accessToken, idToken])
  useEffect(() => updateRelay(options))

  // Once the app is in the background, nobody knows if it comes back.
  useEffect(() => {
    const subscription = AppState.addEventListener('change', state => {
      if (state === 'background') void sendEvents()
    })
    return () => subscription.remove()
  }, [])
}

/** The signed-in person as the relay knows them; nothing until it has answered. */
export const useTallibarIdentity = () => useSyncExternalStore(subscribeToIdentity, getTallibarIdentity)
