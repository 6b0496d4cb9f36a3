import {ASSIGNMENT_TYPE_ID} from '@/api-types/ids'
import type {
  CompanyTag,
  WorkOrder,
  WorkOrderUserAssignment as Assignment,
  WorkOrderUserTime,
} from '@/api-types/workOrders'
import {logError} from '@/platform/logError'
import {setAssets} from '@/store/assets'
import {setBranches} from '@/store/branches'
import type {AppDispatch, AppThunk} from '@/store/thunks'
import {dismissError, displayToast} from '@/store/toast'
import * as stored from '@/store/workOrders'

import type {RequestSettings} from '../request/resource'
import {expectRecord} from '../request/send'
import {SOON_MS} from '../request/withTimeout'
import {ServiceTagJobs} from '../resources/companyTags'
import {
  flatten,
  tagSchema,
  userAssignmentsSchema,
  userTimeSchema,
  workOrderSchema,
  workOrdersSchema,
} from '../resources/schemas'
import {withFileUrls, WorkOrderEndpoints, WorkOrderPublishers} from '../resources/workOrders'
import {XFieldsMasks} from '../resources/XFieldsMasks'
import {setLoadingByKey, describeRequest, runRequest, ignoreFailure} from './runRequest'
import {createStaleResponseGuard} from './staleResponseGuard'

/**
 * With these thunks, screens load and change work orders in the store. The user is told of every failed change, and a
 * rejected promise only informs the screen. After most changes, the work order is loaded again in the background.
 */

const withMask = (mask: string): RequestSettings => ({headers: {'X-Fields': mask}})

/**
 * Loads a work order again after a change, in the background. It shows no failure: users would think that their change
 * was not saved.
 */
export function refetch(dispatch: AppDispatch, id: number, isBusyShown = false) {
  const showBusy = (isBusy: boolean) => {
    if (isBusyShown) dispatch(setLoadingByKey('fetchWorkOrder')(isBusy))
  }
  showBusy(true)
  void dispatch(loadWorkOrder(id))
    .catch(error => logError('refetch', {error, context: {workOrderId: id}}))
    .finally(() => showBusy(false))
}

const without = <Row extends {id: number}>(rows: Row[], id: number) => rows.filter(row => row.id !== id)

const loads = createStaleResponseGuard()

const loadedAt: Record<number, number | undefined> = {}

/** How many milliseconds ago a work order was loaded. Very many if it never was. */
const ageOf = (id: number) => Date.now() - (loadedAt[id] ?? 0)

const DETAILS = withMask(XFieldsMasks.workOrders.details)

/** Stores a loaded work order, unless the answer to a later load was faster. */
const storeLoaded =
  (id: number, load: number, answer: WorkOrder): AppThunk<WorkOrder> =>
  dispatch => {
    const workOrder = {...answer, id} // The server may send null as the id.
    if (!loads.isNewest(id, load)) return workOrder
    loadedAt[id] = Date.now()
    const flat = flatten(workOrder, workOrderSchema)
    dispatch(setAssets(flat.entities))
    dispatch(stored.setWorkOrder(flat, workOrder))
    return workOrder
  }

/** Whether colleagues may have changed the work order since it was loaded. */
export const isWorkOrderStale = (id: number) => ageOf(id) > SOON_MS

/** Returns the stored work order if it was loaded less than `freshForMs` ago. Otherwise loads it again. */
export const loadUnlessFresh =
  (id: number, freshForMs: number): AppThunk<Promise<WorkOrder>> =>
  async (dispatch, getState) => {
    const held: WorkOrder | undefined = getState().workOrders.byId[id]
    return held && ageOf(id) < freshForMs ? held : dispatch(loadWorkOrder(id))
  }

/** Loads a work order into the store. Rejects with what went wrong, which the caller tells the user. */
export const loadWorkOrder =
  (id: number): AppThunk<Promise<WorkOrder>> =>
  async dispatch => {
    const load = loads.begin()
    const workOrder = await expectRecord<WorkOrder>(WorkOrderEndpoints.fetch(id, DETAILS))
    // With an empty record, the screen would show a work order without tasks, notes and asset.
    if (Object.keys(workOrder).length === 0) throw new Error('The answer is empty.')
    return dispatch(storeLoaded(id, load, withFileUrls(workOrder)))
  }

/** Loads a work order into the store. A failure is shown in a toast. A silent load shows no busy overlay. */
export const fetchWorkOrder =
  (id: number, isSilent = false): AppThunk<Promise<WorkOrder>> =>
  dispatch => {
    const load = loads.begin()
    return runRequest(dispatch, WorkOrderPublishers.fetch(id, DETAILS), {
      log: describeRequest('WorkOrderJobs.fetch', 'WorkOrderJobs.fetchWorkOrder', {
        workOrderId: id,
        opts: DETAILS,
      }),
      busy: isSilent ? undefined : setLoadingByKey('fetchWorkOrder'),
      success: 'workOrder',
      onSuccess: ({workOrder}) => dispatch(storeLoaded(id, load, workOrder)),
    })
  }

export const fetchWorkOrders =
  (search: Record<string, unknown> = {}, isRefreshing = false): AppThunk<Promise<WorkOrder[]>> =>
  dispatch => {
    const options = {search, ...withMask(XFieldsMasks.workOrders.list)}
    const isForSimilarIssues = ['originator_type_id', 'equipment_make_id', 'equipment_model_id'].every(
      key => key in search,
    )
    return runRequest(dispatch, WorkOrderPublishers.fetchAll(options), {
      log: describeRequest('WorkOrderJobs.fetchAll', 'fetchWorkOrders', {params: options}),
      busy: setLoadingByKey('fetchWorkOrders', isRefreshing),
      success: 'workOrders',
      onSuccess({workOrders}) {
        const flat = flatten(workOrders, workOrdersSchema)
        dispatch(setBranches(flat.entities))
        dispatch(setAssets(flat.entities))
        dispatch(stored.setWorkOrders(flat))
        dispatch(stored.setSimilarIssuesIds(isForSimilarIssues ? flat.result : []))
        return workOrders
      },
    })
  }

/** Loads the tags that the company defines. */
export const fetchTags = (): AppThunk<Promise<unknown>> => dispatch =>
  runRequest(dispatch, ServiceTagJobs.fetchAll(), {
    log: describeRequest('ServiceTagJobs.fetchAll()', 'ServiceTagJobs.fetchAll'),
    busy: setLoadingByKey('fetchTags'),
    success: 'tags',
    onSuccess: ({tags}) => dispatch(stored.setTags(flatten(tags, [tagSchema]))),
  })

/** Stores what the server has answered to a change. Fields that are missing in the answer stay as they were. */
export const storeWorkOrder =
  (answer: WorkOrder): AppThunk =>
  (dispatch, getState) => {
    const workOrder = {...getState().workOrders.byId[answer.id], ...answer}
    loads.invalidateRunning(workOrder.id)
    dispatch(stored.updateWorkOrder(flatten(workOrder, workOrderSchema), workOrder))
  }

/** Stores the answer to a change, and loads the work order again with all that its details show. */
export function storeAndRefetch(dispatch: AppDispatch, answer: WorkOrder) {
  const workOrder = withFileUrls(answer)
  dispatch(storeWorkOrder(workOrder))
  refetch(dispatch, workOrder.id, true)
  return workOrder
}

/**
 * Assigns a work order to a user, or without a `userId` to the signed-in user. A list of users passes false for
 * `isBusyShown`, because the busy overlay would catch the next press.
 */
export const addAssignment =
  (id: number, userId?: number | '', isBusyShown = true): AppThunk<Promise<unknown>> =>
  (dispatch, getState) => {
    const payload = {
      assignment_type_id: ASSIGNMENT_TYPE_ID.mechanic,
      user_id: userId || getState().auth.userId,
    }
    return runRequest(dispatch, WorkOrderPublishers.addAssignment(id, payload), {
      log: describeRequest('WorkOrderJobs.addAssignment', 'WorkOrderJobs.addAssignment', {
        workOrderId: id,
        payload,
      }),
      busy: isBusyShown ? setLoadingByKey('addAssignment') : undefined,
      success: 'assignment',
      onSuccess({assignment}) {
        const withIt = (held: Assignment[]) => [...without(held, assignment.id), assignment]
        dispatch(patchAndRefetch(id, held => ({user_assignments: withIt(held.user_assignments)})))
      },
    })
  }

/**
 * Ends an assignment. A list of users passes false for `isSuccessTold`: the message would move the list down by a row, and
 * the next press would hit the wrong user.
 */
export const endAssignment =
  (id: number, assignmentId: number, isSuccessTold = true): AppThunk<Promise<unknown>> =>
  dispatch => {
    const payload = {end_date: Date.now()}
    return runRequest(dispatch, WorkOrderPublishers.updateAssignment(id, assignmentId, payload), {
      log: describeRequest('WorkOrderJobs.updateAssignment', 'WorkOrderJobs.updateAssignment', {
        workOrderId: id,
        assignmentId,
        payload,
      }),
      success: 'assignment',
      onSuccess({assignment}) {
        dispatch(stored.removeAssignment(flatten(assignment, userAssignmentsSchema)))
        if (isSuccessTold) dispatch(displayToast('Successfully removed user assignment', 'success'))
        dispatch(
          patchAndRefetch(id, held => ({user_assignments: without(held.user_assignments, assignmentId)})),
        )
      },
    })
  }

export const addNote =
  (id: number, note: {note: string}, isBusyShown = true): AppThunk<Promise<void>> =>
  dispatch =>
    runRequest(dispatch, WorkOrderPublishers.addNote(id, note), {
      log: describeRequest('addNote', 'WorkOrderJobs.addNote', {workOrderId: id, note}),
      busy: isBusyShown ? setLoadingByKey('addNote') : undefined,
      success: 'note',
      onSuccess({note: added}) {
        dispatch(stored.addNote(added, id))
        refetch(dispatch, id)
      },
    })

/**
 * Removes an upload from the stored work order after the server has deleted it. Resolves after a failure too: then the
 * upload stays, unless only the answer got lost.
 */
async function takeOut(
  dispatch: AppDispatch,
  workOrderId: number,
  list: 'images' | 'work_order_files',
  id: number,
  deletion: Promise<unknown>,
) {
  const others = (workOrder: WorkOrder) => without<{id: number}>(workOrder[list], id)
  try {
    await deletion
    dispatch(patchAndRefetch(workOrderId, held => ({[list]: others(held)})))
  } catch {
    const workOrder = await dispatch(loadWorkOrder(workOrderId)).catch(ignoreFailure)
    if (workOrder && others(workOrder).length === workOrder[list].length) dispatch(dismissError())
  }
}

export const removeImage =
  (id: number, imageId: number, isBusyShown = true): AppThunk<Promise<void>> =>
  dispatch =>
    takeOut(
      dispatch,
      id,
      'images',
      imageId,
      runRequest(dispatch, WorkOrderPublishers.removeImage(id, imageId), {
        log: describeRequest('removeImage()', 'WorkOrderJobs.removeImage', {workOrderId: id, imageId}),
        busy: isBusyShown ? setLoadingByKey('removeImage') : undefined,
        success: 'removed',
        onSuccess: () => dispatch(stored.removeImage(id, imageId)),
      }),
    )

export const deleteFile =
  (fileId: number, id: number, isBusyShown = true): AppThunk<Promise<void>> =>
  dispatch =>
    takeOut(
      dispatch,
      id,
      'work_order_files',
      fileId,
      runRequest(dispatch, WorkOrderPublishers.deleteFile(fileId), {
        log: describeRequest('WorkOrderJobs.deleteFile()', 'WorkOrderJobs.deleteFile', {
          workOrderFileId: fileId,
        }),
        busy: isBusyShown ? setLoadingByKey('deleteFile') : undefined,
        success: 'file',
        onSuccess: () => {},
      }),
    )

/** Changes the stored work order after the server has confirmed the change. */
export const patchStoredWorkOrder =
  (id: number, change: (held: WorkOrder) => Partial<WorkOrder>): AppThunk =>
  (dispatch, getState) => {
    const held = getState().workOrders.byId[id]
    if (held) dispatch(storeWorkOrder({...held, ...change(held)}))
  }

/** Changes the stored work order after the server has confirmed the change. Then loads it again: more may be new. */
export const patchAndRefetch =
  (id: number, change: (held: WorkOrder) => Partial<WorkOrder>): AppThunk =>
  dispatch => {
    dispatch(patchStoredWorkOrder(id, change))
    refetch(dispatch, id)
  }

export const addTag =
  (id: number, tag: CompanyTag): AppThunk<Promise<void>> =>
  dispatch =>
    runRequest(dispatch, WorkOrderPublishers.addTag(id, tag), {
      log: describeRequest('addTag', 'WorkOrderJobs.addTag', {workOrderId: id, tag}),
      success: 'tag',
      onSuccess: () => dispatch(patchAndRefetch(id, ({tags}) => ({tags: [...without(tags, tag.id), tag]}))),
    })

export const removeTag =
  (id: number, tagId: number): AppThunk<Promise<void>> =>
  dispatch =>
    runRequest(dispatch, WorkOrderPublishers.removeTag(id, tagId), {
      log: describeRequest('removeTag', 'WorkOrderJobs.removeTag', {workOrderId: id, tagId}),
      success: 'removed',
      onSuccess: () => dispatch(patchAndRefetch(id, ({tags}) => ({tags: without(tags, tagId)}))),
    })

/** Puts task lists of the company on the work order. Resolves when the work order in the store has them, too. */
export const addTaskListsToWorkOrder =
  (id: number, taskListIds: number[], isBusyShown = true): AppThunk<Promise<unknown>> =>
  dispatch =>
    runRequest(dispatch, WorkOrderPublishers.addTaskListsToWorkOrder(id, {task_list_ids: taskListIds}), {
      log: describeRequest('WorkOrderJobs.addTaskListsToWorkOrder', 'WorkOrderJobs.addTaskListsToWorkOrder', {
        workOrderId: id,
        taskListIds,
      }),
      busy: isBusyShown ? setLoadingByKey('addTaskListsToWorkOrder') : undefined,
      success: 'workOrder',
      onSuccess: () => {},
    }).then(() => dispatch(loadWorkOrder(id)))

type UserTimeForm = Partial<
  Pick<WorkOrderUserTime, 'start_date' | 'end_date' | 'description' | 'work_order_id'>
>

export const addTime =
  (time: UserTimeForm): AppThunk<Promise<void>> =>
  (dispatch, getState) => {
    const payload = {...time, user_id: getState().auth.userId}
    return runRequest(dispatch, WorkOrderPublishers.addUserTime(payload), {
      log: describeRequest('WorkOrderJobs.addUserTime', 'WorkOrderJobs.addUserTime', {
        payload,
      }),
      busy: setLoadingByKey('addTime'),
      success: 'userTime',
      onSuccess({userTime}) {
        dispatch(stored.addUserTime(flatten(userTime, userTimeSchema)))
        dispatch(displayToast('Successfully added user time.', 'success'))
      },
      failureToast: displayToast('There was an error adding your time', 'warning'),
    })
  }

export const updateTime =
  (timeId: number, data: UserTimeForm): AppThunk<Promise<void>> =>
  dispatch =>
    runRequest(dispatch, WorkOrderPublishers.updateUserTime(timeId, data), {
      log: describeRequest('WorkOrderJobs.updateUserTime', 'WorkOrderJobs.updateUserTime', {
        timeId,
        data,
      }),
      busy: setLoadingByKey('updateTime'),
      success: 'userTime',
      onSuccess({userTime}) {
        dispatch(stored.updateUserTime(flatten(userTime, userTimeSchema)))
        dispatch(displayToast('Successfully updated user time.', 'success'))
      },
      failureToast: displayToast('There was an error updating your time', 'warning'),
    })
