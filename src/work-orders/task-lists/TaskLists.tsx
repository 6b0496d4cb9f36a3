import {useDeferredValue, useState} from 'react'
import {Text} from 'react-native'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import type {WorkOrderTaskItem} from '@/api-types/workOrders'
import {Card} from '@/ui-kit/Card'
import {surfaceStyles} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import type {DetailsCardProps} from '../details/layout.types'
import {AddTaskList} from './AddTaskList'
import {TaskList} from './TaskList'
import {TaskListsProvider, useTaskListsContext} from './TaskListsContext'
import {TaskModal} from './TaskModal'
import {UnsavedEntries} from './UnsavedEntries'

const TITLE = 'Task Lists'

/** The card with the task lists of a work order. */
export function TaskLists({workOrder}: DetailsCardProps) {
  if (!workOrder) {
    return (
      <Card isInColumn>
        <Card.Header title={TITLE} />
        <TaskListsEmpty loading />
      </Card>
    )
  }
  if (!workOrder.work_order_task_list_items) return null
  return (
    <TaskListsProvider workOrder={workOrder}>
      <TaskListsCard />
    </TaskListsProvider>
  )
}

function TaskListsCard() {
  const styles = useStyles()
  const {workOrder, workOrderId, workOrderTypeId, taskLists, failNeedsPhoto, setCurrentTask} =
    useTaskListsContext()
  const [showHidden, setShowHidden] = useState(false)
  // There may be hundreds of tasks. The button must react before they are drawn.
  const showsAll = useDeferredValue(showHidden)
  const [isPickerOpen, setIsPickerOpen] = useState(false)
  const events = getWorkOrderTypeEvents(workOrderTypeId)
  const event = {workorder_id: workOrderId}

  const openPicker = () => {
    events.touchAddTaskList(event)
    setIsPickerOpen(true)
  }
  const toggleHidden = () => {
    if (!showHidden) events.touchShowMoreTaskLists(event)
    setShowHidden(!showHidden)
  }
  const openTask = (task: WorkOrderTaskItem) => {
    setCurrentTask(task)
    events.touchTaskListItem(event)
  }

  return (
    <Card isInColumn>
      <Card.Header title={TITLE} rightActionText="Add Task List" rightActionOnPress={openPicker} />
      {isPickerOpen && <AddTaskList close={() => setIsPickerOpen(false)} />}
      <UnsavedEntries
        workOrder={workOrder}
        title="The task that you wrote this for has been removed:"
        onPressTask={openTask}
      />
      {taskLists.length === 0 ? (
        <TaskListsEmpty />
      ) : (
        <>
          {taskLists.map(taskList => (
            <TaskList
              key={taskList.task_list_id}
              taskList={taskList}
              failNeedsPhoto={failNeedsPhoto}
              showHidden={showsAll}
              onPressTask={openTask}
            />
          ))}
          <Touchable style={styles.more} makesWay onPress={toggleHidden}>
            <Text style={styles.link}>{showHidden ? 'Hide More' : 'Show More'}</Text>
          </Touchable>
          <TaskModal />
        </>
      )}
    </Card>
  )
}

function TaskListsEmpty({loading = false}: {loading?: boolean}) {
  const styles = useStyles()
  return <Text style={styles.empty}>{loading ? 'Loading Task Lists...' : 'No Task Lists'}</Text>
}

const useStyles = surfaceStyles(colors => ({
  empty: {...typography.textS, padding: 24, textAlign: 'center', color: colors.cvGray700},
  more: {minHeight: MIN_TOUCH_SIZE, alignItems: 'center', justifyContent: 'center'},
  link: {...typography.textS, color: colors.primaryBlue},
}))
