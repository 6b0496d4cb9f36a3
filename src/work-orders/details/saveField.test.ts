import type {WorkOrder} from '@/api-types/workOrders'

import {hasField} from './saveField'

const workOrder = {
  severity_level: {id: 2},
  scheduled_date: '2027-01-04T16:00:30+00:00',
  solution: 'Greased',
} as WorkOrder

it.each([
  [{severity_level_id: 2}, true],
  [{severity_level_id: 1}, false],
  [{scheduled_date: '2027-01-04T16:00:30.271Z'}, true], // the server leaves out the milliseconds
  [{scheduled_date: '2027-01-04T16:01:30.271Z'}, false],
  [{due_date: '2027-01-04T16:00:30.271Z'}, false],
  [{solution: 'Greased'}, true],
  [{solution: 'Greased it'}, false],
])('checks if the server has saved %j: %s', (change, isTaken) => {
  expect(hasField(workOrder, change)).toBe(isTaken)
})
