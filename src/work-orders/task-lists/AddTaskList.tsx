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

import {useSwitches} from '../useSwitches'
import {useTaskListsContext} from './TaskListsContext'

type Props = {
  isVisible: boolean
  close: () => void
  /** The lists that were added lately. The work order shows them only when it has been loaded again. */
  added: number[]
  onAdd: (taskListId: number) => void
}

/** Adds one of the company's task lists to the work order. */
export function AddTaskList({isVisible, close, added, onAdd}: Props) {
  const dispatch = useAppDispatch()
  const {workOrder, workOrderId, taskLists} = useTaskListsContext()
  const query = useQuery({
    queryKey: ['task-lists'],
    queryFn: () => dispatch(fetchTaskLists()),
    enabled: false,
    retry: false,
  })
  const load = () => void query.refetch()
  const attached = new Set([...added, ...taskLists.map(({task_list_id}) => task_list_id)])
  const offered = sortByName((query.data ?? []).filter(list => !attached.has(list.task_list_id)))

  const {isRunning, run} = useOneAtATime()
  const {press: attach} = useSwitches<CompanyTaskList>({
    workOrder,
    idOf: list => list.task_list_id,
    idsOn: held => held.work_order_task_list_items.map(list => list.task_list_id),
    turn: ({entry: {task_list_id}}) => addTaskListsToWorkOrder(workOrderId, [task_list_id]),
  })
  const add = async (name: string) => {
    const chosen = offered.find(list => list.name === name)
    // If the list isn't offered any more, an earlier try has added it, and only its answer was lost.
    if (!chosen) return close()
    if (!(await run(() => attach(chosen)))) return
    onAdd(chosen.task_list_id)
    close()
  }
  return (
    <ModalPicker
      headerText="Add Task List"
      isVisible={isVisible}
      isLoading={isRunning}
      onOpenCallback={load}
      emptyList={
        query.isPending || query.isFetching ? (
          <PickerNotice text="Loading Task Lists..." />
        ) : query.isError ? (
          <PickerTryAgain text="The task lists could not be loaded." onPress={load} />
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
