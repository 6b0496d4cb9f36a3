import {act, renderHook} from '@testing-library/react-native'

import {useDebouncedTopicSubscription} from '@/api/topics/useDebouncedTopicSubscription'

import {
  mockWorkOrderBillingUpdateEvent as billing,
  mockWorkOrderDeleteEvent as deleted,
  mockWorkOrderStatusUpdateEvent as closed,
} from './exampleMessages'
import {useWorkOrderActivityFeed} from './useWorkOrderActivityFeed'

jest.mock('@/api/topics/useDebouncedTopicSubscription')

it('lists old events first, and updates the work order once, from the new events only', () => {
  const historic = [deleted, billing].map(message => ({...message, historic_event: true}))
  jest.mocked(useDebouncedTopicSubscription).mockReturnValue([closed, ...historic])
  const update = jest.fn()

  const {result, rerender} = renderHook(() =>
    useWorkOrderActivityFeed({workOrderIds: [88042], updateWorkOrderFromEvents: batch => update(batch)}),
  )
  rerender({})

  expect(result.current.feedEvents.map(event => event.event_time)).toEqual(
    [deleted, billing, closed].map(message => message.event_time),
  )
  expect(update.mock.calls).toEqual([[[closed]]])

  act(() => result.current.reset())
  expect(result.current.feedEvents).toEqual([])
})
