import {fetchAndValidate, getHeaders, type RequestAuth} from '@/api/fetchAndValidate'
import type {WorkOrder} from '@/api-types/workOrders'

import {storedNameIn} from './presignedUrls'

/** Whether the work order, or a task of it, already has the file: the answer to its registration may have been lost. */
export async function findOnWorkOrder(workOrderId: number, url: string, auth: RequestAuth) {
  const headers = {...getHeaders(auth), 'X-Fields': '{work_order_files,work_order_task_list_items}'}
  const workOrder = await fetchAndValidate<WorkOrder>(`/work-orders/${workOrderId}`, auth, {
    headers,
    isInBackground: true,
  })
  const photos = workOrder.work_order_task_list_items.flatMap(({items}) => items.flatMap(task => task.photos))
  const isThere = [...workOrder.work_order_files, ...photos].some(
    file => file.url && storedNameIn(file.url) === storedNameIn(url),
  )
  return isThere || undefined
}
