import {createContext, type PropsWithChildren, type RefObject, use, useRef, useState} from 'react'

import {useCompanyPreferences} from '@/api/queries/company'
import {useUser} from '@/api/queries/useQueryFor'
import {getTaskKey, type TaskKey} from '@/api/rules/taskListRules'
import type {TaskItemPatch, WorkOrder, WorkOrderTaskItem, WorkOrderTaskList} from '@/api-types/workOrders'
import type {CarouselHandle} from '@/ui-kit/Carousel'
import {guardLastPress} from '@/ui-kit/DoubleTapGuard'

import {findTaskList, getNextTask, isPositive} from './taskRules'

type TaskListsValue = {
  /** The work order in the store. It doesn't contain the user's unsaved entries. */
  workOrder: WorkOrder
  workOrderId: number
  workOrderTypeId: number
  taskLists: WorkOrderTaskList[]
  /** Whether the company wants a photo of each failed task. */
  failNeedsPhoto: boolean
  /** The task for which the modal was opened. Undefined while the modal is closed. */
  currentTaskKey?: TaskKey
  /** The task list in the modal. It stays while the modal closes. */
  currentTaskList?: WorkOrderTaskList
  /**
   * Counts how often the modal was opened. If a task is pressed while the modal is still closing,
   * the modal must start anew.
   */
  openings: number
  /** Opens the modal with this task. Without a task, it closes the modal. */
  setCurrentTask: (task?: WorkOrderTaskItem) => void
  carouselRef: RefObject<CarouselHandle | null>
  /** Call it for each answer that is to be saved. If the answer is positive, it shows the next task. */
  onTaskUpdateCallback: (task: WorkOrderTaskItem, patch: TaskItemPatch, isStillTyping?: boolean) => void
  /** Scrolls back to a task of the current list. */
  showTask: (task: WorkOrderTaskItem) => void
}

export const TaskListsContext = createContext<TaskListsValue | undefined>(undefined)

export function useTaskListsContext() {
  const value = use(TaskListsContext)
  if (!value) throw new Error('useTaskListsContext must be used within a TaskListsProvider')
  return value
}

/** Holds the task lists of one work order, and which task is open. */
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
    // A text is saved a moment after the last letter. By then, the user may have moved on to another task.
    const isOnScreen = opened?.isOpen && carouselRef.current?.getIndex() === index
    if (!isPositive(patch) || !isOnScreen) return
    guardLastPress() // a second tap would answer the next task, or undo the answer of the last one
    const next = getNextTask(taskLists, task)
    if (!next) return
    if (indexOf(next) >= 0) carouselRef.current?.toIndex(index + 1)
    // The next task is in another list. Opening it removes the text field, so wait until the user has stopped typing.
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
