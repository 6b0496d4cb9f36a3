import {useQuery} from '@tanstack/react-query'

import {sortByName} from '@/api/queries/useQueryFor'
import {fetchTaskLists} from '@/api/thunks/taskLists'
import {addTaskListsToWorkOrder} from '@/api/thunks/workOrders'
import type {CompanyTaskList} from '@/api-types/workOrders'
import {ModalPicker} from '@/components/modals/ModalPicker'
import {PickerNotice} from '@/components/modals/PickerNotice'
import {PickerTryAgain} from '@/components/modals/PickerTryAgain'
import {useOneAtATime} from '@/components/useOneAtATime'
import {useAppDispatch} from '@/store/hooks'

import {useOptimisticToggles} from '../useOptimisticToggles'
import {useTaskListsContext} from './TaskListsContext'

/**
 * Adds one of the company's task lists to the work order. Mount it only while it is open, so that it starts without a
 * choice each time.
 */
export function AddTaskList({close}: {close: () => void}) {
  const dispatch = useAppDispatch()
  const {workOrder, workOrderId, taskLists} = useTaskListsContext()
  const {data, isFetching, isError, refetch} = useQuery({
    queryKey: ['task-lists'],
    queryFn: () => dispatch(fetchTaskLists()),
    retry: false,
  })
  const attached = new Set(taskLists.map(({task_list_id}) => task_list_id))
  const offered = sortByName((data ?? []).filter(list => !attached.has(list.task_list_id)))

  const {isRunning, run} = useOneAtATime()
  const {press: attach} = useOptimisticToggles<CompanyTaskList>({
    workOrder,
    idOf: list => list.task_list_id,
    idsOn: held => held.work_order_task_list_items.map(list => list.task_list_id),
    turn: ({entry: {task_list_id}}) => addTaskListsToWorkOrder(workOrderId, [task_list_id], false),
  })
  const add = async (name: string) => {
    const chosen = offered.find(list => list.name === name)
    // If the list isn't offered any more, an earlier try has added it, and only its answer was lost.
    if (!chosen || (await run(() => attach(chosen)))) close()
  }
  return (
    <ModalPicker
      headerText="Add Task List"
      isVisible
      isLoading={isRunning}
      emptyList={
        isFetching ? (
          <PickerNotice text="Loading Task Lists..." />
        ) : isError ? (
          <PickerTryAgain text="The task lists could not be loaded." onPress={() => void refetch()} />
        ) : (
          <PickerNotice text="There is no other task list." />
        )
      }
      pickerValues={offered.map(({name}) => name)}
      selectItem={name => void add(name)}
      cancelPress={close}
    />
  )
}
