import {assertConfirmed} from '@/api/answers'
import {fetchAndValidate, getHeaders, type RequestAuth} from '@/api/fetchAndValidate'
import {sendOrFind} from '@/api/sendOnce'
import {itemsOf} from '@/api/taskListRules'
import type {LocalPhoto} from '@/api-types/uploads'
import type {WorkOrder} from '@/api-types/workOrders'

import {storedNameIn} from './presignedUrls'

/** Whether the work order, or a task of it, already has the file. */
async function findOnWorkOrder(workOrderId: number, url: string, auth: RequestAuth) {
  const headers = {...getHeaders(auth), 'X-Fields': '{work_order_files,work_order_task_list_items}'}
  const workOrder = await fetchAndValidate<WorkOrder>(`/work-orders/${workOrderId}`, auth, {
    headers,
    isInBackground: true,
  })
  const photos = itemsOf(workOrder.work_order_task_list_items).flatMap(task => task.photos ?? [])
  const isThere = [...(workOrder.work_order_files ?? []), ...photos].some(
    file => file.url && storedNameIn(file.url) === storedNameIn(url),
  )
  return isThere || undefined
}

type Registration = {
  /** Of the record that the photo belongs to. */
  path: string
  record: object
  /** Where the file server has the photo. */
  url: string
  /** An earlier try may have got through, and its answer got lost. */
  isRepeated: boolean
  /** Whether its user has not discarded it meanwhile. */
  isWanted?: () => boolean
}

/** Tells the platform whose a stored photo is, once. */
export async function registerPhoto(
  {workOrderId}: LocalPhoto,
  {path, record, url, isRepeated, isWanted = () => true}: Registration,
  auth: RequestAuth,
) {
  const find = () => findOnWorkOrder(workOrderId, url, auth)
  if (isRepeated && (await find())) return
  if (!isWanted()) throw new Error('The photo has been discarded')
  const init = {method: 'POST', body: JSON.stringify([record]), isInBackground: true}
  await sendOrFind<unknown>({
    send: async () => assertConfirmed(await fetchAndValidate(path, auth, init)),
    find,
  })
}
