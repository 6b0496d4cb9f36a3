import {useContext, useEffect, useEffectEvent} from 'react'

import type {TokenSource} from '@/kernel/freshToken'

import {subscribeToTopic, type Topic} from './subscribeToTopic'
import {TopicsClientContext} from './TopicsClientProvider'

/** Subscribes while the component is shown, and anew whenever an entry of `deps` changes. */
export function useTopicMessages<Message>(
  {name, streamId, options}: Topic,
  deps: readonly unknown[],
  {onMessage, onEnd}: {onMessage(message: Message): void; onEnd(): void},
) {
  const {apiUrl, getAuthToken} = useContext(TopicsClientContext) ?? {}
  const isEnabled = options?.enabled !== false
  const version = JSON.stringify([name, streamId, deps])

  const subscribe = useEffectEvent((getToken: TokenSource) =>
    subscribeToTopic({apiUrl, getAuthToken: getToken}, {name, streamId, options}, message =>
      onMessage(message as Message),
    ),
  )
  const end = useEffectEvent(onEnd)

  useEffect(() => {
    if (!getAuthToken || !isEnabled) return
    const unsubscribe = subscribe(getAuthToken)
    return () => {
      unsubscribe()
      end()
    }
  }, [apiUrl, getAuthToken, isEnabled, version])
}
