import {NavigationContext, NavigationRouteContext} from '@react-navigation/native'
import {useCallback, useContext, useEffect, useEffectEvent, useRef, useSyncExternalStore} from 'react'

import type {TokenSource} from '@/kernel/freshToken'
import {useAppStateChange} from '@/platform/useAppStateChange'

import {subscribeToTopic, type Topic} from './subscribeToTopic'
import {TopicsClientContext} from './TopicsClientProvider'

/**
 * Whether no other stack and no other screen of this kind covers the screen. Forms in its stack don't count, because
 * they show what the screen below them receives.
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
 * Subscribes to a topic while the component is shown, and again when an entry of `deps` changes. The subscription
 * pauses while the screen is covered or the app is in the background, and then gets the missed messages. The reason is
 * that each subscription needs a connection, and a browser has only six for all requests.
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
