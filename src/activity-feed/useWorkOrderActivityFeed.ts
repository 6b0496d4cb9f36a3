import {useEffect, useEffectEvent, useReducer} from 'react'

import {useDebouncedTopicSubscription} from '@/api/topics/useDebouncedTopicSubscription'
import type {ActivityFeedMessage} from '@/api-types/activityFeed'

import {processEventsIntoFeedEvents, processReducerEvents, type FeedEvent} from './feedEvents'

type FeedAction = {type: 'events'; payload: FeedEvent[]} | {type: 'reset'}

const feedReducer = (held: FeedEvent[], action: FeedAction) =>
  action.type === 'events' ? processReducerEvents(held, action.payload) : []

/** The items that an update log holds, each change once. */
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
  /** Gets past changes apart from those that happen from now on, and before them. */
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

  // Once for each batch, whoever listens by then: an old change must not undo what was loaded since.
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
  /** "true": past changes come too. */
  includeHistory?: string
  /** Gets the changes that happen from now on, to bring the stored work orders up to date. */
  updateWorkOrderFromEvents?: (messages: ActivityFeedMessage[]) => void
  debounceTime?: number
}

/** The changes of some work orders as items for their update log, while the screen is shown. */
export function useWorkOrderActivityFeed({
  workOrderIds,
  includeHistory,
  updateWorkOrderFromEvents,
  debounceTime,
}: Feed) {
  const {feedEvents, reset, setEvents} = useWorkOrderFeedReducer()
  useActivityFeed({
    options: {activity_feed_entities: {WORK_ORDER: workOrderIds}, include_history: includeHistory},
    // The past comes in one go. Any later, its rows would push away what the user is about to press.
    debounceTime: feedEvents.length > 0 ? debounceTime : 100,
    onMessage({events, historical}) {
      if (!historical) updateWorkOrderFromEvents?.(events)
      setEvents(processEventsIntoFeedEvents(events))
    },
  })
  return {feedEvents, reset}
}
