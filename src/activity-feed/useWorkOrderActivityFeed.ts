import {useEffect, useEffectEvent, useReducer} from 'react'

import {useDebouncedTopicSubscription} from '@/api/topics/useDebouncedTopicSubscription'

import {processEventsIntoFeedEvents, processReducerEvents, type FeedEvent} from './feedEvents'
import type {ActivityFeedMessage} from './messages'

type FeedAction = {type: 'events'; payload: FeedEvent[]} | {type: 'reset'}

const feedReducer = (held: FeedEvent[], action: FeedAction) =>
  action.type === 'events' ? processReducerEvents(held, action.payload) : []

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
  const options = {activity_feed_entities: {WORK_ORDER: workOrderIds}, include_history: includeHistory}
  const messages = useDebouncedTopicSubscription<ActivityFeedMessage>(
    {name: 'activity-feed', streamId: 'work-orders', options},
    [options],
    debounceTime,
  )
  const [feedEvents, dispatch] = useReducer(feedReducer, [])

  // Once for each batch, whoever listens by then: an old change must not undo what was loaded since.
  const receive = useEffectEvent((batch: ActivityFeedMessage[]) => {
    const historic = batch.filter(message => message.historic_event)
    const live = batch.filter(message => !message.historic_event)
    if (live.length > 0) updateWorkOrderFromEvents?.(live)
    dispatch({type: 'events', payload: processEventsIntoFeedEvents([...historic, ...live])})
  })
  useEffect(() => receive(messages), [messages])

  return {feedEvents, reset: () => dispatch({type: 'reset'})}
}
