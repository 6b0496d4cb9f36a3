import {useEffect, useState} from 'react'

import type {Topic} from './subscribeToTopic'
import {useTopicMessages} from './useTopicMessages'

/** The latest message of a topic; nothing before the first. Each message is shown, if only for one drawing. */
export function useTopicSubscription<Message extends object>(topic: Topic, deps: readonly unknown[]) {
  // The first is the one shown, the others wait for their turn: two may arrive between two drawings.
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
