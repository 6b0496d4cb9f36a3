import {useRef, useState} from 'react'

import type {Topic} from './subscribeToTopic'
import {useTopicMessages} from './useTopicMessages'

/** Returns the messages of a topic in batches: a new list each time no further message has come for `debounceMs`. */
export function useDebouncedTopicSubscription<Message extends object>(
  topic: Topic,
  deps: readonly unknown[],
  debounceMs = 1000,
) {
  const [batch, setBatch] = useState<Message[]>([])
  const waiting = useRef<Message[]>([])
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)

  useTopicMessages<Message>(topic, deps, {
    onMessage(message) {
      waiting.current.push(message)
      clearTimeout(timer.current)
      timer.current = setTimeout(() => {
        setBatch(waiting.current)
        waiting.current = []
      }, debounceMs)
    },
    onEnd() {
      clearTimeout(timer.current)
      waiting.current = []
    },
  })

  return batch
}
