import {withEntries} from '@/api/rules/taskEntryRules'
import type {WorkOrderTaskList} from '@/api-types/workOrders'
import {useAppSelector} from '@/store/hooks'

/** The list as its user has answered it, whether or not the server has all of that yet. */
export const useAnswered = (taskList: WorkOrderTaskList) =>
  withEntries(taskList, Object.values(useAppSelector(({taskEntries}) => taskEntries.byKey)))
