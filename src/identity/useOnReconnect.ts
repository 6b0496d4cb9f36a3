import {useEffect, useEffectEvent, useRef} from 'react'
import {AppState} from 'react-native'

import {networkState} from '@/platform/networkState'

/**
 * Calls `callback` when the servers may be in reach again: after a change to another network, or when the app returns
 * to the foreground. The app may have been in the background for only a moment.
 */
export function useOnReconnect(callback: (reason: 'network' | 'foreground') => void) {
  const onBack = useEffectEvent(callback)

  const {type} = networkState.useNetworkState()
  const lastType = useRef(type)
  useEffect(() => {
    // Also call after a change between two networks, because the first one may have let nothing through.
    if (type !== lastType.current && type !== 'none') onBack('network')
    lastType.current = type
  }, [type])

  useEffect(() => {
    const subscription = AppState.addEventListener('change', state => {
      if (state === 'active') onBack('foreground')
    })
    return () => subscription.remove()
  }, [])
}
