import {parseAnswer} from '@/api/request/parseAnswer'
import type {TokenSource} from '@/kernel/freshToken'
import {logError} from '@/platform/logError'

import {backOff} from './backOff'
import {readEvents} from './readEvents'

export type TopicsClient = {apiUrl: string | undefined; getAuthToken: TokenSource}

export type TopicOptions = {
  /** false: nothing is subscribed yet. */
  enabled?: boolean
  [option: string]: unknown
}

export type Topic = {name: string; streamId: string; options?: TopicOptions}

// After a change of networks, a phone may wait forever for a connection that no longer exists.
const IDLE_TIMEOUT_MS = 60_000

function addressOf(apiUrl: string, {name, streamId, options: {enabled, ...options} = {}}: Topic) {
  const query = new URLSearchParams({stream: streamId, options: JSON.stringify(options)})
  return `${apiUrl}/${encodeURIComponent(name)}?${query}`
}

function parse(data: string): object | undefined {
  try {
    const message = parseAnswer(data)
    if (typeof message === 'object' && message) return message
  } catch {
    // Logged below, like any other text that is no message.
  }
  logError('Topics - unreadable message')
}

/**
 * Passes each message of a topic to `onMessage` once, in order. Returns a function that ends the subscription. A lost
 * connection is opened again, and goes on after the last complete message. `place` remembers this message: a later
 * subscription with this `place` goes on there too.
 */
export function subscribeToTopic(
  {apiUrl, getAuthToken}: TopicsClient,
  topic: Topic,
  onMessage: (message: object) => void,
  place = {lastEventId: ''},
) {
  if (!apiUrl) return () => {}
  const address = addressOf(apiUrl, topic)
  const subscription = new AbortController()
  let refusedToken: string | undefined
  let failures = 0

  async function receive() {
    const connection = new AbortController()
    const close = () => connection.abort()
    let silence = setTimeout(close, IDLE_TIMEOUT_MS)
    subscription.signal.addEventListener('abort', close)
    try {
      const token = await getAuthToken(refusedToken)
      const response = await fetch(address, {
        headers: {
          accept: 'text/event-stream',
          // Android unpacks some compressed answers only as a whole, and this one has no end. Browsers ignore the header.
          'accept-encoding': 'identity',
          authorization: `Bearer ${token}`,
          ...(place.lastEventId && {'last-event-id': place.lastEventId}),
        },
        signal: connection.signal,
      })
      refusedToken = response.status === 401 ? token : undefined
      if (!response.ok || !response.body) return
      await readEvents(response.body, {
        onSignOfLife() {
          failures = 0
          clearTimeout(silence)
          silence = setTimeout(close, IDLE_TIMEOUT_MS)
        },
        onEvent({id, data}) {
          if (subscription.signal.aborted) return
          place.lastEventId = id || place.lastEventId
          const message = data && parse(data)
          if (message) onMessage(message)
        },
      })
    } finally {
      clearTimeout(silence)
      subscription.signal.removeEventListener('abort', close)
      close()
    }
  }

  async function keepReceiving() {
    while (!subscription.signal.aborted) {
      // The reason isn't logged: phones in the field lose their connection all day.
      await receive().catch(() => {})
      await backOff(failures++, subscription.signal)
    }
  }

  void keepReceiving()
  return () => subscription.abort()
}
