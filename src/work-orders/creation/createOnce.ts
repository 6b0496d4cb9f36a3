import {ApiError, fetchAndValidate, getHeaders, type RequestAuth} from '@/api/fetchAndValidate'
import {qs} from '@/api/Kernel'
import {XFieldsMasks} from '@/api/XFieldsMasks'
import {WORK_ORDER_STATUS_ID, WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import type {WorkOrder} from '@/api-types/workOrders'

import type {WorkOrderRequest} from './workOrderForm'

/** Of any other failure nobody knows whether the server had already done its work. */
const isRefusal = (error: unknown) => error instanceof ApiError && error.status < 500

async function post(body: WorkOrderRequest, auth: RequestAuth) {
  const workOrder = await fetchAndValidate<WorkOrder | undefined>('/work-orders', auth, {
    method: 'POST',
    body: JSON.stringify(body),
  })
  if (!workOrder?.id) throw new Error('The answer holds no work order')
  return workOrder
}

/** Servers round the time that they were given. */
const isSameTime = (one: string, other: string) => Math.abs(Date.parse(one) - Date.parse(other)) <= 1000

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

type Creation = {
  workOrder: WorkOrder
  /** It is that of an earlier call, whose body was another one. */
  isOutdated?: boolean
}
export type CreateWorkOrder = (body: WorkOrderRequest, auth: RequestAuth) => Promise<Creation>

/**
 * Makes a function that creates one work order, however often it is called with what one form holds. A request whose
 * answer got lost may have been carried out all the same: it is looked for at once, and again before the next try.
 */
export function createOnce(): CreateWorkOrder {
  let unanswered: WorkOrderRequest | undefined

  return async (body, auth) => {
    const earlier = unanswered && (await find(unanswered, auth))
    if (earlier) {
      const isOutdated = JSON.stringify(unanswered) !== JSON.stringify(body)
      unanswered = undefined
      return {workOrder: earlier, isOutdated}
    }
    try {
      return {workOrder: await post(body, auth)}
    } catch (error) {
      if (isRefusal(error)) throw error
      unanswered = body
      const workOrder = await find(body, auth)
      if (!workOrder) throw error
      return {workOrder}
    }
  }
}
