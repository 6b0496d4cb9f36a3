import {useEffect, useEffectEvent, useReducer} from 'react'

import {useDebouncedTopicSubscription} from '@/api/topics/useDebouncedTopicSubscription'
import type {ActivityFeedMessage} from '@/api-types/activityFeed'

import {processEventsIntoFeedEvents, processReducerEvents, type FeedEvent} from './feedEvents'

type FeedAction = {type: 'events'; payload: FeedEvent[]} | {type: 'reset'}

const feedReducer = (held: FeedEvent[], action: FeedAction) =>
  action.type === 'events' ? processReducerEvents(held, action.payload) : []

/** Holds the items of an update log. Each change is in it only once. */
export function useWorkOrderFeedReducer() {
  const [feedEvents, dispatch] = useReducer(feedReducer, [])
  return {
    feedEvents,
    reset: () => dispatch({type: 'reset'}),
    setEvents: (payload: FeedEvent[]) => dispatch({type: 'events', payload}),
  }
}

type Subscription = {
  options: {activity_feed_entities: {WORK_ORDER: number[]}; include_history?: string}
  /** Called with past changes first, and then separately with new changes. */
  onMessage: (batch: {events: ActivityFeedMessage[]; historical: boolean}) => void
  debounceTime?: number
}

/** Listens for changes of work orders while the screen is shown. */
export function useActivityFeed({options, onMessage, debounceTime}: Subscription) {
  const messages = useDebouncedTopicSubscription<ActivityFeedMessage>(
    {name: 'activity-feed', streamId: 'work-orders', options},
    [options],
    debounceTime,
  )

  // Handle each batch only once, even if `onMessage` has changed: an old change must not undo
  // what was loaded since then.
  const handOn = useEffectEvent((batch: ActivityFeedMessage[]) => {
    for (const historical of [true, false]) {
      const events = batch.filter(message => Boolean(message.historic_event) === historical)
      if (events.length > 0) onMessage({events, historical})
    }
  })
  useEffect(() => handOn(messages), [messages])
}

type Feed = {
  workOrderIds: number[]
  /** If it is "true", past changes come, too. */
  includeHistory?: string
  /** Called with the changes that happen from now on, to update the work orders in the store. */
  updateWorkOrderFromEvents?: (messages: ActivityFeedMessage[]) => void
  debounceTime?: number
}

/** Returns the changes of some work orders as items for their update log, while the screen is shown. */
export function useWorkOrderActivityFeed({
  workOrderIds,
  includeHistory,
  updateWorkOrderFromEvents,
  debounceTime,
}: Feed) {
  const {feedEvents, reset, setEvents} = useWorkOrderFeedReducer()
  useActivityFeed({
    options: {activity_feed_entities: {WORK_ORDER: workOrderIds}, include_history: includeHistory},
    // All past changes come together. Show them soon, because their rows move down what the user is about to press.
    debounceTime: feedEvents.length > 0 ? debounceTime : 100,
    onMessage({events, historical}) {
      if (!historical) updateWorkOrderFromEvents?.(events)
      setEvents(processEventsIntoFeedEvents(events))
    },
  })
  return {feedEvents, reset}
}
