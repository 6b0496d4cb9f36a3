import {render, screen} from '@testing-library/react-native'
import {Text} from 'react-native'

import type {ActionContext, ActivityFeedMessage} from '@/api-types/activityFeed'
import {mockWorkOrderWithAsset as workOrder} from '@/api-types/examples'
import {updateWorkOrdersFromEvents} from '@/store/patchWorkOrders'

import {
  mockWorkOrderAddTagEvent as tagOn,
  mockWorkOrderBillingUpdateEvent as billing,
  mockWorkOrderDeleteEvent as deleted,
  mockWorkOrderEndedUserAssignmentEvent as unassigned,
  mockWorkOrderOpenUserAssignmentEvent as assigned,
  mockWorkOrderRemoveTagEvent as tagOff,
  mockWorkOrderRestorationEvent as restored,
  mockWorkOrderStatusUpdateEvent as closed,
} from './exampleMessages'
import {processEventsIntoFeedEvents, processReducerEvents} from './feedEvents'
import {processActionItem} from './processActionItem'

const update = (action_context: ActionContext): ActivityFeedMessage => ({...closed, action_context})
const ofInspection = (message: ActivityFeedMessage) => ({
  ...message,
  target_context: {work_order_type_id: 2},
})

const TAG = '[[tags:{"color":"#3366CC","id":9,"name":"Warranty claim"}]]'
const WAS_ASSIGNED = 'Assigned Ike Moran to the work order'
const WAS_UNASSIGNED = 'Unassigned Ike Moran from the work order'
const toIke = (end_date: string | null) => ({
  user_assignments: [expect.objectContaining({id: 610, end_date, work_order: expect.anything()})],
})

it.each<[texts: string[], ActivityFeedMessage[], changes: object]>([
  [['WO-88042 was marked as Deleted.'], [deleted], {archived_date: deleted.event_time}],
  [['WO-88042 was marked as Deleted.', 'WO-88042 was restored.'], [deleted, restored], {}],
  [['INSP-88042 was restored.'], [ofInspection(restored)], {}],
  [['Updated the billing type to Customer'], [billing], {billing_type_id: 2}],
  [['Closed the inspection'], [ofInspection(closed)], {work_order_status_id: 3}],
  [[WAS_ASSIGNED], [assigned], toIke(null)],
  [[WAS_ASSIGNED], [assigned, assigned], toIke(null)],
  [[WAS_ASSIGNED, WAS_UNASSIGNED], [assigned, unassigned], toIke('2025-03-06T16:30:00.000Z')],
  [[`Included ${TAG} tag`, `Removed ${TAG} tag`], [tagOn, tagOff], {}],
  [
    ['Updated the billing type to Warranty, Updated the work order status to Pending'],
    [update({billing_type_id: 1, work_order_status_id: 2})],
    {billing_type_id: 1, work_order_status_id: 2},
  ],
  [[], [update({}), {...closed, action_context: null}, {...closed, action: 'MERGE' as never}], {}],
])('shows the events %j and updates the stored work order', (texts, messages, changes) => {
  const feed = processReducerEvents([], processEventsIntoFeedEvents(messages))
  expect(feed.map(event => event.action)).toEqual(texts)

  const stored = Object.freeze({...workOrder, user_assignments: Object.freeze([]) as never})
  const patched = updateWorkOrdersFromEvents({[workOrder.id]: stored}, messages)
  expect(patched[workOrder.id] ?? stored).toEqual({...workOrder, ...changes})
})

it('shows who made a change only if the first and last name are known', () => {
  const [named, nameless] = processEventsIntoFeedEvents([
    closed,
    {...closed, subject_context: {first_name: 'Dana'}},
  ])
  expect(named.user).toEqual({first_name: 'Dana', last_name: 'Reyes', user_id: 5120})
  expect(nameless).toMatchObject({user_id: 5120, entity_id: 88042})
  expect(nameless).not.toHaveProperty('user')
})

const textOf = (tag: ActionContext) => processEventsIntoFeedEvents([update(tag)])[0].action

it.each([
  ['a tag', textOf({added_company_tag_id: 9, added_company_tag_name: 'Rush'}), 'Included <Rush> tag'],
  [
    'a tag name that contains brackets',
    textOf({added_company_tag_id: 9, added_company_tag_name: 'a]]b'}),
    'Included <a]]b> tag',
  ],
  [
    'a person called "tags:"',
    `Assigned tags:{ to the work order, Removed ${TAG} tag`,
    'Assigned tags:{ to the work order, Removed <Warranty claim> tag',
  ],
  [
    'a tag marker that can’t be read',
    'Included [[tags:{"name":"a]]b"}]] tag',
    'Included [[tags:{"name":"a]]b"}]] tag',
  ],
  ['no tag', 'Closed the work order', 'Closed the work order'],
])('renders a text with %s', (_, text, drawn) => {
  render(<Text testID="row">{processActionItem(text, {Tag: ({name}) => <Text>{`<${name}>`}</Text>})}</Text>)
  expect(screen.getByTestId('row')).toHaveTextContent(drawn)
})
