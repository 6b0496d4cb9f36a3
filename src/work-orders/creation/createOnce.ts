import {fetchAndValidate, getHeaders, type RequestAuth} from '@/api/request/fetchAndValidate'
import {isRefusal} from '@/api/request/isRefusal'
import {qs} from '@/api/request/Kernel'
import {sendOnce} from '@/api/request/sendOnce'
import {XFieldsMasks} from '@/api/resources/XFieldsMasks'
import {WORK_ORDER_STATUS_ID, WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import type {WorkOrder} from '@/api-types/workOrders'
import {isSameTime} from '@/utils/isSameTime'

import type {WorkOrderRequest} from './workOrderForm'

async function post(body: WorkOrderRequest, auth: RequestAuth) {
  const workOrder = await fetchAndValidate<WorkOrder | undefined>('/work-orders', auth, {
    method: 'POST',
    body: JSON.stringify(body),
  })
  if (!workOrder?.id) throw new Error('The answer holds no work order')
  return workOrder
}

/** The open work order that such a request has created. No two forms are opened in the same second. */
async function find({asset_id, branch_id, description, due_date}: WorkOrderRequest, auth: RequestAuth) {
  const search = {
    asset_id,
    branch_id,
    work_order_status_id: WORK_ORDER_STATUS_ID.open,
    work_order_type_id: WORK_ORDER_TYPE_ID.workOrder,
  }
  const headers = {...getHeaders(auth), 'X-Fields': XFieldsMasks.workOrders.list}
  try {
    const workOrders = await fetchAndValidate<WorkOrder[]>(`/work-orders${qs(search)}`, auth, {headers})
    return workOrders.find(
      workOrder =>
        isSameTime(workOrder.due_date ?? '', due_date) && workOrder.description.trim() === description.trim(),
    )
  } catch (error) {
    // Whoever may create work orders but not list them must be able to try again.
    if (!isRefusal(error)) throw error
  }
}

export type CreateWorkOrder = ReturnType<typeof createOnce>

/** Makes a function that creates one work order, however often it is called with what one form holds. */
export function createOnce() {
  const sendBody = sendOnce<WorkOrderRequest, WorkOrder>()
  return (body: WorkOrderRequest, auth: RequestAuth) =>
    sendBody(body, {send: () => post(body, auth), find: earlier => find(earlier, auth)})
}
