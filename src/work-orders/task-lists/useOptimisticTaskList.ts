import {withEntries} from '@/api/rules/taskEntryRules'
import type {WorkOrderTaskList} from '@/api-types/workOrders'
import {useAppSelector} from '@/store/hooks'

/** Returns a task list with the user's answers, even if the server doesn't have them yet. */
export const useOptimisticTaskList = (taskList: WorkOrderTaskList) =>
  withEntries(taskList, Object.values(useAppSelector(({taskEntries}) => taskEntries.byKey)))
