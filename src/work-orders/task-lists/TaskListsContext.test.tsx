import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {act, renderHook} from '@testing-library/react-native'
import type {PropsWithChildren} from 'react'
import {Provider} from 'react-redux'

import {mockWorkOrderWithAsset} from '@/api-types/examples'
import {STATE_TASK_TYPE_ID, TASK_TYPE_ID} from '@/api-types/ids'
import type {TaskItemPatch, WorkOrderTaskItem, WorkOrderTaskList} from '@/api-types/workOrders'
import root from '@/store'

import {TaskListsProvider, useTaskListsContext} from './TaskListsContext'

const task = (task_type_id: TASK_TYPE_ID, id: number) => ({id, task_type_id}) as WorkOrderTaskItem
const list = (task_list_id: number, ...items: WorkOrderTaskItem[]) =>
  ({task_list_id, name: '', description: '', items}) as WorkOrderTaskList

// All tasks have the same id, because ids are unique only within one type of task.
const guard = task(TASK_TYPE_ID.State, 1)
const cleaned = task(TASK_TYPE_ID.Boolean, 1)
const damage = task(TASK_TYPE_ID.TextInput, 1)
const tires = task(TASK_TYPE_ID.SingleSelect, 1)
const workOrder = {
  ...mockWorkOrderWithAsset,
  work_order_task_list_items: [list(1, guard, cleaned), list(2), list(3, damage, tires)],
}

const queryClient = new QueryClient({defaultOptions: {queries: {gcTime: Infinity}}})
const wrapper = ({children}: PropsWithChildren) => (
  <QueryClientProvider client={queryClient}>
    <Provider store={root.store}>
      <TaskListsProvider workOrder={workOrder}>{children}</TaskListsProvider>
    </Provider>
  </QueryClientProvider>
)

it.each<[string, WorkOrderTaskItem, TaskItemPatch, {slide?: number; list?: number; seen?: number}]>([
  [
    'goes to the next task after a pass',
    guard,
    {work_order_state_item_type_id: STATE_TASK_TYPE_ID.Pass},
    {slide: 1},
  ],
  ['stays on a failed task', guard, {work_order_state_item_type_id: STATE_TASK_TYPE_ID.Fail}, {}],
  ['stays on a task that does not apply', guard, {work_order_state_item_type_id: STATE_TASK_TYPE_ID.NA}, {}],
  ['goes to the next list after the last task of a list', cleaned, {completed: true}, {list: 3}],
  ['stays on a task that was unchecked', cleaned, {completed: false}, {}],
  ['goes to the next task after a text answer', damage, {text: 'Dent'}, {slide: 1}],
  ['stays if the user has already gone to another task', damage, {text: 'Dent'}, {seen: 1}],
  ['stays on a task whose text was deleted', damage, {text: ''}, {}],
  ['stays on a task after a note was added', guard, {note: 'Bent'}, {}],
  ['stays on the last task of the last list', tires, {selection_id: 4}, {}],
])('%s', (_, answered, patch, {slide, list: nextList, seen}) => {
  const {result} = renderHook(useTaskListsContext, {wrapper})
  act(() => result.current.setCurrentTask(answered))
  const {currentTaskList} = result.current
  const toIndex = jest.fn()
  result.current.carouselRef.current = {
    toIndex,
    getIndex: () => seen ?? currentTaskList!.items.indexOf(answered),
  }

  act(() => result.current.onTaskUpdateCallback(answered, patch))
  expect(toIndex.mock.calls).toEqual(slide === undefined ? [] : [[slide]])
  expect(result.current.currentTaskList?.task_list_id).toBe(nextList ?? currentTaskList?.task_list_id)
})

it('does not reopen the closed task modal after a change', () => {
  const {result} = renderHook(useTaskListsContext, {wrapper})
  act(() => result.current.setCurrentTask(cleaned))
  result.current.carouselRef.current = {toIndex: jest.fn(), getIndex: () => 1}
  act(() => result.current.setCurrentTask())
  act(() => result.current.onTaskUpdateCallback(cleaned, {completed: true}))
  expect(result.current.currentTaskKey).toBeUndefined()
})
