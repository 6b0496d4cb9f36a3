import type {WorkOrder} from '@/api-types/workOrders'

import {getCompletionObstacle} from './completionGate'

/** Makes a work order with a note and two task lists. One list is empty, the other holds this task. */
const withTask = (task: object) =>
  ({
    notes: [{id: 1}],
    work_order_task_list_items: [{items: []}, {items: [{required: true, photos: [], ...task}]}],
  }) as unknown as WorkOrder

const failure = {task_type_id: 2, work_order_state_item_type_id: 2}

it.each([
  ['allows completion with a checked box', {task_type_id: 1, completed: true}, undefined],
  ['blocks completion while a required box is not checked', {task_type_id: 1, completed: false}, 'tasks'],
  [
    'allows completion with an unchecked optional box',
    {task_type_id: 1, completed: false, required: false},
    undefined,
  ],
  [
    'allows completion with a task marked as not applicable',
    {task_type_id: 2, work_order_state_item_type_id: 3},
    undefined,
  ],
  ['blocks completion while a task is neither passed, failed nor not applicable', {task_type_id: 2}, 'tasks'],
  ['blocks completion while a failed task lacks its required photo', failure, 'photo'],
  ['allows completion with a failed task that has its photo', {...failure, photos: [{}]}, undefined],
  ['allows completion with a text answer', {task_type_id: 3, text: ' 12 V\n'}, undefined],
  ['blocks completion while a text answer contains only spaces', {task_type_id: 3, text: ' \n'}, 'tasks'],
  ['allows completion with a selected option', {task_type_id: 4, selection_id: 9}, undefined],
  ['blocks completion while no option is selected', {task_type_id: 4, selection_id: 0}, 'tasks'],
  ['blocks completion with a task of unknown type', {task_type_id: 9}, 'tasks'],
])('%s', (_, task, obstacle) => {
  expect(getCompletionObstacle(withTask(task), true)).toBe(obstacle)
})

it('allows a failed task without a photo if none is required, but always requires a note', () => {
  expect(getCompletionObstacle(withTask(failure))).toBeUndefined()
  expect(getCompletionObstacle({...withTask(failure), notes: []})).toBe('note')
  expect(getCompletionObstacle({})).toBe('note')
})
