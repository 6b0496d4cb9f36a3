import {type FailedTask, getFormattedFailedItems} from '@/api/rules/taskListRules'
import type {AppThunk} from '@/store/thunks'

import {COMPLETION_OBSTACLES} from '../completionGate'
import {complete, refuse, type Tools} from './complete'
import {type CompletionForm, type InspectionChanges, toChanges} from './completionForm'
import {haveSameTasks} from './failedItems'

type Completion = Tools<InspectionChanges> & {
  id: number
  form: CompletionForm
  currentLocation: {latitude?: number; longitude?: number}
  /** They are others by now than those that the form shows. */
  onTasksChanged: (tasks: FailedTask[]) => void
}

/** Resolves to whether the form can be left. If not, the user has been told why. */
export const completeInspection = ({
  id,
  form,
  onTasksChanged,
  ...completion
}: Completion): AppThunk<Promise<boolean>> =>
  complete({
    ...completion,
    id,
    name: `INSP-${id}`,
    changes: toChanges(form, id),
    check({workOrder, obstacle}) {
      if (obstacle) refuse(COMPLETION_OBSTACLES[obstacle])
      const tasks = getFormattedFailedItems(workOrder.work_order_task_list_items)
      if (haveSameTasks(form.items, tasks)) return
      onTasksChanged(tasks)
      refuse(`The failed tasks of INSP-${id} have changed. Please check them, then complete it again.`)
    },
    successText: `Inspection ${id} was successfully completed`,
  })
