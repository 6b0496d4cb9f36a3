import {useEffect, useSyncExternalStore} from 'react'
import {AppState} from 'react-native'

import {
  getTallibarIdentity,
  sendEvents,
  startRelay,
  stopRelay,
  subscribeToIdentity,
  type TallibarOptions,
} from './relay'
import type {TallibarLevel} from './tallibarEnvironment'

/** Keeps the relay going for a user, for as long as the component is shown. Without a level it stays off. */
export function useTallibar(appName: string, level: TallibarLevel | undefined, options: TallibarOptions) {
  useEffect(() => {
    if (level) startRelay(appName, level, options)
  })
  useEffect(() => stopRelay, [])
}

/** The signed-in person as the relay knows them; nothing until it has answered. */
export const useTallibarIdentity = () => useSyncExternalStore(subscribeToIdentity, getTallibarIdentity)

/** The relay's place in the root: once the app goes to the background, nobody knows if it comes back. */
export function SingletonHooksContainer() {
  useEffect(() => {
    const subscription = AppState.addEventListener('change', state => {
      if (state === 'background') void sendEvents()
    })
    return () => subscription.remove()
  }, [])
  return null
}
