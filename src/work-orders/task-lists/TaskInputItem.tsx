import type {TextTaskItem} from '@/api-types/workOrders'

import {AutosavedText} from './AutosavedText'
import {useTaskListsContext} from './TaskListsContext'

export function TaskInputItem({task}: {task: TextTaskItem}) {
  const {showTask} = useTaskListsContext()
  // When the user pauses, the next task comes into view, but the keyboard still types here. So show this task again.
  return <AutosavedText task={task} field="text" label="Answer" height={200} onTyped={() => showTask(task)} />
}
