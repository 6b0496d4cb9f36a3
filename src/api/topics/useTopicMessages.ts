import {NavigationContext, NavigationRouteContext} from '@react-navigation/native'
import {useCallback, useContext, useEffect, useEffectEvent, useRef, useSyncExternalStore} from 'react'

import type {TokenSource} from '@/kernel/freshToken'
import {useAppStateChange} from '@/platform/useAppStateChange'

import {subscribeToTopic, type Topic} from './subscribeToTopic'
import {TopicsClientContext} from './TopicsClientProvider'

/**
 * Whether neither another stack nor another screen of the same kind lies over this one. Forms in the same stack show
 * what the screen below them hears.
 */
function useIsOnTop() {
  const navigation = useContext(NavigationContext)
  const route = useContext(NavigationRouteContext)
  const stack = navigation?.getParent()
  const watch = useCallback(
    (notify: () => void) => {
      const stops = [
        stack?.addListener('focus', notify),
        stack?.addListener('blur', notify),
        navigation?.addListener('state', notify),
      ]
      return () => stops.forEach(stop => stop?.())
    },
    [navigation, stack],
  )
  return useSyncExternalStore(watch, () => {
    if (!navigation || !route) return true
    const {routes} = navigation.getState()
    const above = routes.slice(routes.findIndex(({key}) => key === route.key) + 1)
    return stack?.isFocused() !== false && above.every(({name}) => name !== route.name)
  })
}

/**
 * Subscribes while the component is shown, and anew whenever an entry of `deps` changes. Covered, or behind other apps,
 * it pauses, and catches up afterwards: each subscription holds a connection, and a browser has six for all requests.
 */
export function useTopicMessages<Message>(
  {name, streamId, options}: Topic,
  deps: readonly unknown[],
  {onMessage, onEnd}: {onMessage(message: Message): void; onEnd(): void},
) {
  const {apiUrl, getAuthToken} = useContext(TopicsClientContext) ?? {}
  const isEnabled = options?.enabled !== false
  const isOnTop = useIsOnTop()
  const isInFront = useAppStateChange() !== 'background'
  const place = useRef({lastEventId: ''})
  const version = JSON.stringify([name, streamId, deps])

  const subscribe = useEffectEvent((getToken: TokenSource) =>
    subscribeToTopic(
      {apiUrl, getAuthToken: getToken},
      {name, streamId, options},
      message => onMessage(message as Message),
      place.current,
    ),
  )
  const end = useEffectEvent(onEnd)

  useEffect(() => {
    if (getAuthToken && isEnabled && isOnTop && isInFront) return subscribe(getAuthToken)
  }, [apiUrl, getAuthToken, isEnabled, isOnTop, isInFront, version])

  useEffect(
    () => () => {
      end()
      place.current = {lastEventId: ''}
    },
    [apiUrl, getAuthToken, isEnabled, version],
  )
}
