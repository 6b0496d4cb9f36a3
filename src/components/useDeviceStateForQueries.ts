import {focusManager, onlineManager} from '@tanstack/react-query'
import {useEffect, useRef} from 'react'
import {Platform} from 'react-native'

import {isStale} from '@/api/cache/isStale'
import {useAppStateChange} from '@/platform/useAppStateChange'

import {useNetworkStatus} from './useNetworkStatus'

/**
 * Tells all query caches whether there is a connection, and when the user comes back to the app after a while. They find
 * out the latter only in browsers. On phones, old data would stay.
 */
export function useDeviceStateForQueries() {
  const {type} = useNetworkStatus()
  useEffect(() => {
    // Counts each new network as a new connection, because the last one may have let nothing through.
    onlineManager.setOnline(false)
    onlineManager.setOnline(type !== 'none')
  }, [type])
  // An iPhone is "inactive" while it shows a question or a message over the app.
  const isInFront = useAppStateChange() !== 'background'
  const changedAt = useRef(Infinity)
  useEffect(() => {
    // Not after a short absence: Android's camera is another app, and each photo would load all lists again.
    if (Platform.OS !== 'web' && isInFront && isStale(changedAt.current)) focusManager.onFocus()
    changedAt.current = Date.now()
  }, [isInFront])
}
