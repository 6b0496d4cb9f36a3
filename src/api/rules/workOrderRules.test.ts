import {mockWorkOrderWithAsset as workOrder} from '@/api-types/examples'

import {
  getFormattedDates,
  getScheduledDateTime,
  getWorkOrderTitle,
  hasDVIROriginator,
  isClosedWorkOrderAssignment,
  isOpenWorkOrderAssignment,
  searchWorkOrders,
  sortWorkOrdersByDate,
} from './workOrderRules'

const open = {id: 1, work_order_status_id: 1, name: 'Open'}
const pending = {id: 2, work_order_status_id: 2, name: 'Pending'}
const closed = {id: 3, work_order_status_id: 3, name: 'Closed'}

/** Replaces the narrow blank that some devices put before AM and PM. */
const plain = (text: string | null) => text?.replace(/\u202f/g, ' ')

it.each([
  [15, 2, 'INSP-15'],
  [15, undefined, 'WO-15'],
  [undefined, 2, 'Inspection'],
  [0, 1, 'Work Order'],
])('shows work order %s of type %s as "%s"', (id, type, title) => {
  expect(getWorkOrderTitle(id, type)).toBe(title)
})

it('shows the dates of a work order in the user’s time zone', () => {
  const {dateCreated, ...missing} = getFormattedDates({...workOrder, due_date: 'soon'})
  expect(plain(dateCreated)).toBe('Mar 4, 2025, 9:20 AM')
  expect(missing).toEqual({dueDate: 'Create', scheduledDate: 'Create', dateCompleted: null})
  expect(plain(getScheduledDateTime(workOrder.date_created))).toBe('Tuesday, Mar 04, 2025\n\r9:20 AM')
})

it.each([
  ['', [1, 2, 3]],
  ['12', [1, 2]],
  ['terraFIRM', [1]],
  ['tx 2', [1]],
  ['ex-7', [1]],
  ['rush job', [2]],
  ['BRAKES', [3]],
])('finds work orders and assignments that match the search %j', (query, found) => {
  const tags = ['Rush', 'Job site'].map((name, id) => ({id, name, color: '#000000'}))
  const items = [
    {key: 1, ...workOrder, id: 112},
    {key: 2, id: 8120, tags, asset: null},
    {key: 3, id: 120_000, work_order: {id: 7, description: 'Brakes squeal'}},
  ]
  expect(searchWorkOrders(items, query).map(item => item.key)).toEqual(found)
})

it('sorts work orders newest first: open ones by creation date, others by completion date', () => {
  const dated = (id: number, status: typeof open, date_created: string, date_completed: string | null) => ({
    id,
    status,
    date_created,
    date_completed,
  })
  const list = [
    dated(1, pending, '2025-03-09', null),
    dated(2, open, '2025-03-01', null),
    dated(3, closed, '2025-01-01', '2025-03-07'),
  ]
  expect(sortWorkOrdersByDate(list).map(({id}) => id)).toEqual([3, 2, 1])
  expect(list[0].id).toBe(1)
})

it.each<[string, Parameters<typeof isOpenWorkOrderAssignment>[0], boolean, boolean]>([
  ['open if it has not ended', {end_date: null, work_order: {...workOrder, status: open}}, true, false],
  [
    'neither open nor closed if it has ended on an open work order',
    {end_date: '2025-03-06', work_order: {...workOrder, status: open}},
    false,
    false,
  ],
  [
    'closed if it has ended on a closed work order',
    {end_date: '2025-03-06', work_order: {...workOrder, status: closed}},
    false,
    true,
  ],
  ['neither open nor closed if its work order is missing', {end_date: null}, false, false],
])('counts an assignment as %s', (_, assignment, isOpen, isClosed) => {
  expect([isOpenWorkOrderAssignment(assignment), isClosedWorkOrderAssignment(assignment)]).toEqual([
    isOpen,
    isClosed,
  ])
})

it('does not count a work order without an originator as a driver’s report', () => {
  expect(hasDVIROriginator({work_order_originator: null})).toBe(false)
})
