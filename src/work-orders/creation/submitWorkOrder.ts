import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {explain} from '@/api/request/ApiError'
import {tieToUser} from '@/api/request/sameUser'
import {flatten, workOrderSchema} from '@/api/resources/schemas'
import type {WorkOrder} from '@/api-types/workOrders'
import {logError} from '@/platform/logError'
import {setAssets} from '@/store/assets'
import type {AppThunk} from '@/store/thunks'
import {dismissToast, displayToast} from '@/store/toast'
import {setWorkOrder} from '@/store/workOrders'
import {uploadPresignedPhotos} from '@/uploads/uploadPresignedPhotos'

import type {CreateWorkOrder} from './createOnce'
import {toEventProperties, toRequestBody, type WorkOrderForm} from './workOrderForm'

const PHOTOS_NOT_STORED = 'The photos could not be uploaded, so the work order was not created.'
const NOT_CREATED = 'There was an error creating the work order.'

const describeOutdated = (id: number) =>
  `WO-${id} was already created on your last try, without your latest changes. Submit again only if you need another work order.`

type Options = {
  create: CreateWorkOrder
  /** Called with the percentage of the photos that has been sent. */
  onProgress: (percent: number) => void
}

/**
 * Uploads the photos of a new work order, then creates it. Resolves with the work order, or with undefined if the form
 * must stay open. Then the user has been told why.
 */
export const submitWorkOrder =
  (form: WorkOrderForm, {create, onProgress}: Options): AppThunk<Promise<WorkOrder | undefined>> =>
  async (dispatch, getState) => {
    // Hide the message of the last try. "Please try again" must not be visible during the next try.
    dispatch(dismissToast())
    AnalyticsEventCatalog.events.workOrders.touchSubmitWorkOrder(toEventProperties(form))

    const {auth} = getState()
    const assertSameUser = tieToUser()
    let problem = PHOTOS_NOT_STORED
    try {
      const storedNames = await uploadPresignedPhotos(form.selectedPhotos, onProgress)
      assertSameUser()
      problem = NOT_CREATED
      const {result: workOrder, isOutdated} = await create(toRequestBody(form, storedNames), auth)
      assertSameUser()
      if (!isOutdated) return workOrder
      dispatch(displayToast(describeOutdated(workOrder.id), 'warning'))
    } catch (error) {
      logError('submitWorkOrder', {error})
      dispatch(displayToast(explain(error, problem), 'error'))
    }
  }

/** Puts a new work order into the store, and opens it. If it can't be opened, a toast tells that it was created. */
export const showCreated =
  (workOrder: WorkOrder, openDetails?: (workOrderId: number) => void): AppThunk =>
  dispatch => {
    const flat = flatten(workOrder, workOrderSchema)
    dispatch(setAssets(flat.entities))
    dispatch(setWorkOrder(flat, workOrder))
    if (openDetails && !workOrder.limited_visibility) openDetails(workOrder.id)
    else dispatch(displayToast(`Successfully Created WO-${workOrder.id}`, 'success'))
  }
