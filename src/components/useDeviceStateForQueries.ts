import {focusManager, onlineManager} from '@tanstack/react-query'
import {useEffect} from 'react'
import {Platform} from 'react-native'

import {useAppStateChange} from '@/platform/useAppStateChange'

import {useNetworkStatus} from './useNetworkStatus'

/**
 * Tells all query caches whether there is a connection, and whether the app is in the foreground. They find out the
 * latter only in browsers. On phones, old data would stay when the user comes back to the app.
 */
export function useDeviceStateForQueries() {
  const {isOffline} = useNetworkStatus()
  useEffect(() => onlineManager.setOnline(!isOffline), [isOffline])
  // An iPhone is "inactive" while it shows a question or a message over the app.
  const isInFront = useAppStateChange() !== 'background'
  useEffect(() => {
    if (Platform.OS !== 'web') focusManager.setFocused(isInFront)
  }, [isInFront])
}
