import {fireEvent, render, screen} from '@testing-library/react-native'
import {Provider} from 'react-redux'

import {mockWorkOrderWithAsset as workOrder} from '@/api-types/examples'
import type {WorkOrder, WorkOrderUserAssignment} from '@/api-types/workOrders'
import root from '@/store'

import {groupByBranch} from './groupByBranch'
import {WorkOrderRowItem} from './WorkOrderRowItem'
import {WorkOrdersList} from './WorkOrdersList'

const at = (id: number, name?: string) => ({id, branch: name ? ({name} as WorkOrder['branch']) : null})

it.each([
  ['no work orders', [], []],
  ['one branch', [at(1, 'A'), at(2, 'A')], [['A', 1, 2]]],
  [
    'several branches, and work orders without a branch',
    [at(1, 'B'), at(2, 'A'), at(3), at(4, 'B')],
    [
      ['B', 1, 4],
      ['A', 2],
      ['No Branch', 3],
    ],
  ],
])('groups work orders by branch: %s', (_, rows, sections) => {
  expect(groupByBranch(rows).map(({title, data}) => [title, ...data.map(({id}) => id)])).toEqual(sections)
})

const textIn = (node: any): string =>
  typeof node === 'string' ? node : (node.children ?? []).map(textIn).join('')

/** Returns the texts of the row. Some devices write a narrow space before AM and PM, which becomes a normal one. */
function textsOf(fields: Partial<WorkOrder>) {
  const row = {...workOrder, tags: [], user_assignments: [], description: 'Leaks', ...fields}
  render(<WorkOrderRowItem workOrder={row} />)
  const linesIn = (node: any): string[] =>
    node.type === 'Text' ? [textIn(node).replace(/\u202f/g, ' ')] : (node.children ?? []).flatMap(linesIn)
  return linesIn(screen.toJSON())
}

const closed = {id: 3, work_order_status_id: 3, name: 'Closed'}
const assigned = (first_name: string | undefined, last_name: string, end_date: string | null = null) =>
  ({
    id: last_name.length,
    user: {user_id: last_name.length, first_name, last_name},
    end_date,
  }) as WorkOrderUserAssignment

it.each<[string, Partial<WorkOrder>, string[]]>([
  [
    'the creation date of an open work order, even if it was completed before',
    {
      id: 42,
      date_completed: '2025-03-09T12:00:00Z',
      asset: {asset_id: 17, custom_name: '', make: {name: 'CAT'}} as never,
    },
    ['WO-42', 'Leaks', 'Open: 3/4/2025, 9:20 AM', 'Asset: #17 CAT'],
  ],
  [
    'a closed inspection without a completion date or an asset',
    {id: 42, work_order_type_id: 2, status: closed, date_completed: null, asset_id: null},
    ['INSP-42', 'Leaks'],
  ],
  [
    'tags, and the initials of users who are still assigned',
    {
      id: 42,
      asset_id: null,
      status: closed,
      date_completed: null,
      tags: [{id: 1, name: 'urgent', color: '#ff0000'}],
      user_assignments: [
        assigned('ana', 'de souza'),
        assigned('Bo', 'Li', '2025-03-09'),
        assigned(undefined, 'young'),
      ],
    },
    ['WO-42', 'URGENT', 'Leaks', 'AD', 'Y'],
  ],
])('shows %s', (_, fields, texts) => {
  expect(textsOf(fields)).toEqual(texts)
})

it('opens a work order on a press, unless the user has only limited visibility', () => {
  const open = jest.fn()
  const rows = [
    {...workOrder, id: 1},
    {...workOrder, id: 2, limited_visibility: true},
  ]
  render(
    <Provider store={root.store}>
      <WorkOrdersList
        workOrders={rows}
        isLoading={false}
        getWorkOrders={jest.fn()}
        branchSelected
        onWorkOrderPress={open}
      />
    </Provider>,
  )
  fireEvent.press(screen.getByText('WO-1'))
  fireEvent.press(screen.getByText('WO-2'))
  expect(open.mock.calls).toEqual([[rows[0]]])
  expect(screen.getAllByRole('button', {name: /WO-/})).toHaveLength(1)
})
