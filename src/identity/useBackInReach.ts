import {useEffect, useEffectEvent, useRef} from 'react'
import {AppState} from 'react-native'

import {networkState} from '@/platform/networkState'

/**
 * Calls when the servers may be in reach again: there is a network, or another one, or the app is in the foreground again,
 * perhaps after a mere glance at another one.
 */
export function useBackInReach(callback: (reason: 'network' | 'foreground') => void) {
  const onBack = useEffectEvent(callback)

  const {type} = networkState.useNetworkState()
  const lastType = useRef(type)
  useEffect(() => {
    // From a mobile network that let nothing through, too.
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
