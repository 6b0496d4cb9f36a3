import type {TextTaskItem} from '@/api-types/workOrders'

import {AutosavedText} from './AutosavedText'
import {useTaskListsContext} from './TaskListsContext'

export function TaskInputItem({task}: {task: TextTaskItem}) {
  const {showTask} = useTaskListsContext()
  // A halt in mid-sentence has led on to the next task, and the keyboard still writes here.
  return <AutosavedText task={task} field="text" label="Answer" height={200} onTyped={() => showTask(task)} />
}
