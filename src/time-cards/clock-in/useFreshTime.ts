import {useNavigation} from '@react-navigation/native'
import {useEffect} from 'react'

import {useNetworkStatus} from '@/components/useNetworkStatus'
import {useAppStateChange} from '@/platform/useAppStateChange'

import {JOIN, reloadAll, reloadStale} from '../queryClient'

/**
 * Reloads the user's time when the page opens, and when the user comes back to it from another area or another app, or
 * is online again. Meanwhile, the time may have been changed elsewhere.
 */
export function useFreshTime() {
  const navigation = useNavigation()
  const {isOffline} = useNetworkStatus()
  const isInFront = useAppStateChange() !== 'background'

  useEffect(() => {
    if (isOffline) return
    void reloadAll()
    // The first focus event comes while the page opens. `JOIN` keeps it from loading everything twice.
    return navigation.getParent()?.addListener('focus', () => void reloadAll(JOIN))
  }, [isOffline, navigation])

  useEffect(() => {
    if (isInFront && !isOffline) void reloadStale()
  }, [isInFront, isOffline])
}
