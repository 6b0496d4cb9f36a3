import {isRefusal} from '@/api/request/ApiError'
import {fetchAndValidate, getHeaders, type RequestAuth} from '@/api/request/fetchAndValidate'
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

/**
 * Finds the open work order that an earlier request has created, by its due date and description. Two forms are never
 * opened in the same second, so their due dates differ.
 */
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
    // Some users may create work orders but not list them. They must be able to try again.
    if (!isRefusal(error)) throw error
  }
}

export type CreateWorkOrder = ReturnType<typeof createOnce>

/**
 * Makes a function for one form that creates its work order. After a lost answer, the next call first looks whether the
 * work order already exists.
 */
export function createOnce() {
  const sendBody = sendOnce<WorkOrderRequest, WorkOrder>()
  return (body: WorkOrderRequest, auth: RequestAuth) =>
    sendBody(body, {send: () => post(body, auth), find: earlier => find(earlier, auth)})
}
