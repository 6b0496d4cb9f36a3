import type {WorkOrder} from '@/api-types/workOrders'

import {groupByStatus} from './groupByStatus'

const at = (id: number, statusId: number, name: string) =>
  ({id, status: {id: statusId, name}}) as unknown as WorkOrder

it('groups work orders by status, with open and pending ones first', () => {
  const rows = [
    at(1, 3, 'Closed'),
    at(2, 1, 'Open'),
    at(3, 4, 'Billed'),
    at(4, 2, 'Pending'),
    at(5, 1, 'Open'),
  ]
  expect(groupByStatus(rows).map(({title, data}) => [title, ...data.map(({id}) => id)])).toEqual([
    ['Open ( 2 )', 2, 5],
    ['Pending ( 1 )', 4],
    ['Closed ( 1 )', 1],
    ['Billed ( 1 )', 3],
  ])
})
