import {createContext, type PropsWithChildren, type RefObject, use, useRef, useState} from 'react'

import {useCompanyPreferences} from '@/api/queries/company'
import {useUser} from '@/api/queries/useQueryFor'
import {getTaskKey, type TaskKey} from '@/api/rules/taskListRules'
import type {TaskItemPatch, WorkOrder, WorkOrderTaskItem, WorkOrderTaskList} from '@/api-types/workOrders'
import type {CarouselHandle} from '@/ui-kit/Carousel'

import {findTaskList, getNextTask, isPositive} from './taskRules'

type TaskListsValue = {
  /** As the store holds it: what is entered and not yet saved stands beside it. */
  workOrder: WorkOrder
  workOrderId: number
  workOrderTypeId: number
  taskLists: WorkOrderTaskList[]
  /** The company wants a photo of each failed task. */
  failNeedsPhoto: boolean
  /** The task on which the modal opened; none while it is closed. */
  currentTaskKey?: TaskKey
  /** The list in the modal. It stays while the modal closes. */
  currentTaskList?: WorkOrderTaskList
  /** Tells one opening from the next: a task may be pressed while the modal of the last is still going. */
  openings: number
  /** Opens a task; without one, closes the modal. */
  setCurrentTask: (task?: WorkOrderTaskItem) => void
  carouselRef: RefObject<CarouselHandle | null>
  /** To be told of each answer that is saved: after a positive one the next task comes. */
  onTaskUpdateCallback: (task: WorkOrderTaskItem, patch: TaskItemPatch, isStillTyping?: boolean) => void
  /** Brings a task of the current list back into view. */
  showTask: (task: WorkOrderTaskItem) => void
}

export const TaskListsContext = createContext<TaskListsValue | undefined>(undefined)

export function useTaskListsContext() {
  const value = use(TaskListsContext)
  if (!value) throw new Error('useTaskListsContext must be used within a TaskListsProvider')
  return value
}

/** What the tasks of one work order have in common: their lists, and which of them is open. */
export function TaskListsProvider({workOrder, children}: PropsWithChildren<{workOrder: WorkOrder}>) {
  const {company_id} = useUser()
  const {data: preferences} = useCompanyPreferences(company_id)
  const carouselRef = useRef<CarouselHandle>(null)
  const [opened, setOpened] = useState<{key: TaskKey; isOpen: boolean; openings: number}>()

  const taskLists = workOrder.work_order_task_list_items
  const currentTaskList = findTaskList(taskLists, opened?.key)

  const setCurrentTask = (task?: WorkOrderTaskItem) =>
    setOpened(last =>
      task
        ? {key: getTaskKey(task), isOpen: true, openings: (last?.openings ?? 0) + 1}
        : last && {...last, isOpen: false},
    )

  const indexOf = (task: WorkOrderTaskItem) =>
    currentTaskList?.items.findIndex(item => getTaskKey(item) === getTaskKey(task)) ?? -1

  const onTaskUpdateCallback: TaskListsValue['onTaskUpdateCallback'] = (task, patch, isStillTyping) => {
    const index = indexOf(task)
    // A text is saved a while after its last letter: by then the user may have gone on without it.
    const isOnScreen = opened?.isOpen && carouselRef.current?.getIndex() === index
    if (!isPositive(patch) || !isOnScreen) return
    const next = getNextTask(taskLists, task)
    // It only rests for a moment: the second tap of two would take the answer back.
    if (!next) carouselRef.current?.toIndex(index)
    else if (indexOf(next) >= 0) carouselRef.current?.toIndex(index + 1)
    // Another list would take the field away, and the next letters would go elsewhere.
    else if (!isStillTyping) setCurrentTask(next)
  }

  const showTask = (task: WorkOrderTaskItem) => {
    const index = indexOf(task)
    if (index >= 0 && carouselRef.current?.getIndex() !== index) carouselRef.current?.toIndex(index)
  }

  return (
    <TaskListsContext
      value={{
        workOrder,
        workOrderId: workOrder.id,
        workOrderTypeId: workOrder.work_order_type_id,
        taskLists,
        failNeedsPhoto: preferences?.require_photo_for_failed_tasks === true,
        currentTaskKey: opened?.isOpen ? opened.key : undefined,
        currentTaskList,
        openings: opened?.openings ?? 0,
        setCurrentTask,
        carouselRef,
        onTaskUpdateCallback,
        showTask,
      }}
    >
      {children}
    </TaskListsContext>
  )
}
