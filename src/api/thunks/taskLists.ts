import type {CompanyTaskList} from '@/api-types/workOrders'
import type {AppThunk} from '@/store/thunks'

import {TaskListPublishers} from '../resources/taskLists'
import {runRequest} from './runRequest'

/** Loads the task lists that the company puts on its work orders. */
export const fetchTaskLists = (): AppThunk<Promise<CompanyTaskList[]>> => dispatch =>
  runRequest(dispatch, TaskListPublishers.fetchAll(), {
    log: {label: 'TaskListJobs.fetchAll()'},
    success: 'taskLists',
    // For a company without task lists, the server may send an empty record.
    onSuccess: ({taskLists}) => (Array.isArray(taskLists) ? taskLists : []),
  })
