import {useEffect, useState} from 'react'

import type {Topic} from './subscribeToTopic'
import {useTopicMessages} from './useTopicMessages'

/** Returns the latest message of a topic, or undefined before the first one. Each message is returned at least once. */
export function useTopicSubscription<Message extends object>(topic: Topic, deps: readonly unknown[]) {
  // The first message is returned, the others wait: two messages may arrive before the screen is drawn again.
  const [messages, setMessages] = useState<Message[]>([])
  useTopicMessages<Message>(topic, deps, {
    onMessage: message => setMessages(waiting => [...waiting, message]),
    onEnd: () => setMessages([]),
  })

  useEffect(() => {
    if (messages.length < 2) return
    const timer = setTimeout(() => setMessages(([, ...waiting]) => waiting))
    return () => clearTimeout(timer)
  }, [messages])

  return messages.at(0)
}
