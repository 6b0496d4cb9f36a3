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
  ['a ticked box', {task_type_id: 1, completed: true}, undefined],
  ['an empty box', {task_type_id: 1, completed: false}, 'tasks'],
  ['an empty box that is not required', {task_type_id: 1, completed: false, required: false}, undefined],
  ['a state that does not apply', {task_type_id: 2, work_order_state_item_type_id: 3}, undefined],
  ['no state', {task_type_id: 2}, 'tasks'],
  ['a failure that lacks its photo', failure, 'photo'],
  ['a failure with its photo', {...failure, photos: [{}]}, undefined],
  ['a text', {task_type_id: 3, text: ' 12 V\n'}, undefined],
  ['blanks for a text', {task_type_id: 3, text: ' \n'}, 'tasks'],
  ['a choice', {task_type_id: 4, selection_id: 9}, undefined],
  ['no choice', {task_type_id: 4, selection_id: 0}, 'tasks'],
  ['a kind that nobody knows', {task_type_id: 9}, 'tasks'],
])('a company that wants photos, and a task with %s', (_, task, obstacle) => {
  expect(getCompletionObstacle(withTask(task), true)).toBe(obstacle)
})

it('takes a failure without a photo where nobody wants one, and nothing without a note', () => {
  expect(getCompletionObstacle(withTask(failure))).toBeUndefined()
  expect(getCompletionObstacle({...withTask(failure), notes: []})).toBe('note')
  expect(getCompletionObstacle({})).toBe('note')
})
