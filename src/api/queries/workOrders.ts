import {useMutation, type UseMutationOptions} from '@tanstack/react-query'

import {Kernel} from '@/api/request/Kernel'
import type {Id} from '@/api/request/resource'
import {expectRecord} from '@/api/request/send'
import {sendIdempotent} from '@/api/request/sendOnce'
import {withFileUrls} from '@/api/resources/workOrders'
import {patchStoredWorkOrder, loadWorkOrder, refetch} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import {useAppDispatch} from '@/store/hooks'

import {request} from './request'

/**
 * Makes a function that loads a work order again after a change, so that the screen shows what the server has. It
 * should run after a failure too.
 */
function useReload(workOrderId: number) {
  const dispatch = useAppDispatch()
  return () => refetch(dispatch, workOrderId, true)
}

export async function deleteTaskPhoto(taskPhotoId?: Id | null) {
  if (!taskPhotoId) throw new Error('You must have a proper task photo ID')
  return request.delete({url: `/work-order-task-photos/${taskPhotoId}`})
}

/** Deletes a photo of a task, then loads the work order again. If a caller passes `onSettled`, it runs instead. */
export function useDeleteTaskPhoto(
  {taskPhotoId, workOrderId}: {taskPhotoId?: Id | null; workOrderId: number},
  options?: Pick<UseMutationOptions, 'onSuccess' | 'onError' | 'onSettled'>,
) {
  const dispatch = useAppDispatch()
  const isGone = async () => {
    const {work_order_task_list_items} = await dispatch(loadWorkOrder(workOrderId))
    const photos = work_order_task_list_items.flatMap(({items}) => items.flatMap(item => item.photos))
    return photos.every(photo => photo.work_order_task_photo_id !== taskPhotoId)
  }
  // Without this, the photo would stay on the screen if the work order can't be loaded again.
  const takeOut = patchStoredWorkOrder(workOrderId, ({work_order_task_list_items}) => ({
    work_order_task_list_items: work_order_task_list_items.map(list => ({
      ...list,
      items: list.items.map(item => ({
        ...item,
        photos: item.photos.filter(photo => photo.work_order_task_photo_id !== taskPhotoId),
      })),
    })),
  }))
  return useMutation({
    async mutationFn() {
      await sendIdempotent({send: () => deleteTaskPhoto(taskPhotoId), find: isGone})
      dispatch(takeOut)
    },
    onSettled: useReload(workOrderId),
    ...options,
  })
}

/**
 * Changes a work order or an inspection. Sends the fields as they are. It shows and stores nothing: the screen does that.
 */
export async function updateWorkOrder(workOrderId: Id | null | undefined, body: object) {
  if (!workOrderId) throw new Error('You must have a proper work order ID')
  const sending = Kernel.send({method: 'patch', url: `/work-orders/${workOrderId}`, body})
  const workOrder = withFileUrls(await expectRecord<WorkOrder>(sending))
  return {...workOrder, id: Number(workOrderId)} // The server may send null as the id.
}

/** Makes a mutation that changes fields of a work order. */
export const useUpdateWorkOrder = ({workOrderId}: {workOrderId: number}) =>
  useMutation({
    mutationFn: (changes: object) => updateWorkOrder(workOrderId, changes),
    onSettled: useReload(workOrderId),
  })
