import {useEffect, useEffectEvent, useRef} from 'react'
import {AppState} from 'react-native'

import {networkState} from '@/platform/networkState'

/**
 * Calls when the servers may be in reach again: the network is back, or the app is in the foreground again, perhaps after
 * a mere glance at another one.
 */
export function useBackInReach(callback: (reason: 'network' | 'foreground') => void) {
  const onBack = useEffectEvent(callback)

  const isOnline = networkState.useNetworkState().type !== 'none'
  const wasOnline = useRef(isOnline)
  useEffect(() => {
    if (isOnline && !wasOnline.current) onBack('network')
    wasOnline.current = isOnline
  }, [isOnline])

  useEffect(() => {
    const subscription = AppState.addEventListener('change', state => {
      if (state === 'active') onBack('foreground')
    })
    return () => subscription.remove()
  }, [])
}
