import {useNavigation} from '@react-navigation/native'
import {useEffect} from 'react'

import {useNetworkStatus} from '@/components/useNetworkStatus'
import {useAppStateChange} from '@/platform/useAppStateChange'

import {JOIN, reloadAll, reloadOld} from '../queryClient'

/**
 * Reads the user's time anew when the page opens, and when its user comes back to it from another area, from another
 * app or from a dead spot: meanwhile it may have been changed elsewhere.
 */
export function useFreshTime() {
  const navigation = useNavigation()
  const {isOffline} = useNetworkStatus()
  const isInFront = useAppStateChange() !== 'background'

  useEffect(() => {
    if (isOffline) return
    void reloadAll()
    // The first focus comes as the page opens.
    return navigation.getParent()?.addListener('focus', () => void reloadAll(JOIN))
  }, [isOffline, navigation])

  useEffect(() => {
    if (isInFront && !isOffline) void reloadOld()
  }, [isInFront, isOffline])
}
