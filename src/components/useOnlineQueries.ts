import {onlineManager} from '@tanstack/react-query'
import {useEffect} from 'react'

import {useNetworkStatus} from './useNetworkStatus'

/** Tells all query caches whether there is a connection: on a phone they can't know it. */
export function useOnlineQueries() {
  const {isOffline} = useNetworkStatus()
  useEffect(() => onlineManager.setOnline(!isOffline), [isOffline])
}
