import {heapEvent} from '@/analytics/heapEvent'

import {sendDrawerItemEvent} from './sendDrawerItemEvent'

jest.mock('@/analytics/heapEvent', () => ({heapEvent: jest.fn()}))

it.each([
  ['Dashboard-x9_-Qa', ['AmbrelApp - App Menu - Touch - Dashboard']],
  ['WorkOrdersStack-k-3', ['AmbrelApp - App Menu - Touch - Work Orders']],
  ['TimeCardsStack-b1', []],
  ['Account-c2', []],
  [undefined, []],
])('sends the right analytics event, or none, for the menu item %s', (routeKey, events) => {
  jest.mocked(heapEvent).mockClear()
  sendDrawerItemEvent(routeKey)
  expect(jest.mocked(heapEvent).mock.calls.map(([name]) => name)).toEqual(events)
})
