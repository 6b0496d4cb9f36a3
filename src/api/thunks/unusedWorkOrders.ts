import {WORK_ORDER_STATUS_ID} from '@/api-types/ids'
import type {WorkOrder, WorkOrderNote} from '@/api-types/workOrders'
import {setAssets} from '@/store/assets'
import {setBranches} from '@/store/branches'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'
import * as stored from '@/store/workOrders'

import type {RequestSettings} from '../request/resource'
import {expectRecord} from '../request/send'
import {assignmentsSchema, flatten, statusCountsSchema, workOrderSchema} from '../resources/schemas'
import {withFileUrls, WorkOrderEndpoints, WorkOrderPublishers} from '../resources/workOrders'
import {XFieldsMasks} from '../resources/XFieldsMasks'
import {setLoadingByKey, describeRequest, runRequest, ignoreFailure} from './runRequest'
import {storeAndRefetch, refetch} from './workOrders'

/** More thunks for work orders. No screen uses them. Those that screens use are in `workOrders.ts`. */

export const fetchUserAssignments =
  (isRefreshing = false): AppThunk =>
  (dispatch, getState) => {
    const {userId} = getState().auth
    const options = {headers: {'X-Fields': XFieldsMasks.workOrders.list}}
    runRequest(dispatch, WorkOrderPublishers.fetchUserAssignments(userId, options), {
      log: describeRequest('fetchUserAssignments', 'WorkOrderJobs.fetchUserAssignments', {
        userId,
        opts: options,
      }),
      busy: setLoadingByKey('fetchUserAssignments', isRefreshing),
      success: 'userAssignments',
      onSuccess({userAssignments}) {
        const flat = flatten(userAssignments, assignmentsSchema)
        dispatch(setBranches(flat.entities))
        dispatch(setAssets(flat.entities))
        dispatch(stored.setAssignments(flat))
      },
    }).catch(ignoreFailure)
  }

/** Loads how many work orders the asset has in each status. */
export const fetchStatusCounts =
  (assetId: number, settings: RequestSettings = {}, isSilent = false): AppThunk =>
  dispatch => {
    const options = {...settings, search: {asset_id: assetId}}
    runRequest(dispatch, WorkOrderPublishers.fetchCounts(options), {
      log: describeRequest(
        `WorkOrderJobs.fetchCounts( ${JSON.stringify(options)})`,
        'WorkOrderJobs.fetchCounts',
        {
          opts: options,
        },
      ),
      busy: isSilent ? undefined : setLoadingByKey('fetchStatusCounts'),
      success: 'workOrderCounts',
      onSuccess: ({workOrderCounts}) =>
        dispatch(stored.setStatusCounts(flatten(workOrderCounts, [statusCountsSchema]))),
    }).catch(ignoreFailure)
  }

/**
 * Creates a work order. `onCreated` opens it, unless the user may not see it: then only a toast tells of it. Two
 * presses create two work orders, so the form uses `createOnce` of src/work-orders/creation.
 */
export const createWorkOrder =
  (params: object = {}, onCreated?: (id: number) => void): AppThunk<Promise<void>> =>
  dispatch =>
    runRequest(dispatch, WorkOrderPublishers.create(params), {
      log: describeRequest('WorkOrderJobs.create', 'WorkOrderJobs.create', {params}),
      success: 'workOrder',
      onSuccess({workOrder}) {
        const flat = flatten(workOrder, workOrderSchema)
        dispatch(setAssets(flat.entities))
        dispatch(stored.setWorkOrder(flat, workOrder))
        if (!workOrder.limited_visibility) onCreated?.(workOrder.id)
        else dispatch(displayToast(`Successfully Created WO-${workOrder.id}`, 'success'))
      },
    }).catch(ignoreFailure)

type Changes = Record<string, unknown>

export const updateWorkOrder =
  (id: number, data: Changes = {}): AppThunk<Promise<WorkOrder>> =>
  dispatch =>
    runRequest(dispatch, WorkOrderPublishers.update(id, data), {
      log: describeRequest('update', 'WorkOrderJobs.update', {workOrderId: id, data}),
      busy: setLoadingByKey('updateWorkOrder'),
      success: 'workOrder',
      onSuccess({workOrder}) {
        const {closed} = WORK_ORDER_STATUS_ID
        if (data.work_order_status_id === closed && workOrder.work_order_status_id === closed)
          dispatch(displayToast(`Work Order ${id} was successfully completed`, 'success'))
        return storeAndRefetch(dispatch, workOrder)
      },
    })

/** Changes an inspection. It shows and stores nothing. */
export const updateInspection =
  (id: number, data: Changes = {}): AppThunk<Promise<WorkOrder>> =>
  async () =>
    withFileUrls(await expectRecord(WorkOrderEndpoints.update(id, data)))

export const updateNote =
  (
    id: number,
    note: Pick<WorkOrderNote, 'id' | 'note'>,
    isBusyShown = true,
  ): AppThunk<Promise<WorkOrderNote>> =>
  dispatch =>
    runRequest(dispatch, WorkOrderPublishers.updateNote(id, note.id, {note: note.note}), {
      log: describeRequest('updateNote()', 'WorkOrderJobs.updateNote', {workOrderId: id, note}),
      busy: isBusyShown ? setLoadingByKey('updateNote') : undefined,
      success: 'note',
      onSuccess({note: updated}) {
        dispatch(stored.updateNote(updated))
        refetch(dispatch, id)
        return updated
      },
    })

export const removeNote =
  (id: number, noteId: number, isBusyShown = true): AppThunk<Promise<void>> =>
  dispatch =>
    runRequest(dispatch, WorkOrderPublishers.removeNote(id, noteId), {
      log: describeRequest('removeNote()', 'WorkOrderJobs.removeNote', {workOrderId: id, noteId}),
      busy: isBusyShown ? setLoadingByKey('removeNote') : undefined,
      success: 'removed',
      onSuccess() {
        dispatch(stored.removeNote(id, noteId))
        refetch(dispatch, id)
      },
    })
