import {onlineManager} from '@tanstack/react-query'
import {useEffect} from 'react'

import {useNetworkStatus} from './useNetworkStatus'

/** Tells all query caches whether there is a connection, because on phones they can't find out. */
export function useOnlineQueries() {
  const {isOffline} = useNetworkStatus()
  useEffect(() => onlineManager.setOnline(!isOffline), [isOffline])
}
