import {getTaskKey} from '@/api/rules/taskListRules'
import type {LocalPhoto, TaskPhotoImage} from '@/api-types/uploads'
import type {WorkOrderTaskItem} from '@/api-types/workOrders'
import type {FileStatus, PhotoUpload} from '@/store/photoUploads'

import type {QueueState} from './useAutoRetry'

/** Whether a photo belongs to a task. If not, it belongs to the work order itself. */
export const isOfTask = (photo: LocalPhoto): photo is TaskPhotoImage => 'taskId' in photo

/** Returns the same key for all photos of one task, and for all photos of one work order that belong to no task. */
export const placeKeyOf = (photo: LocalPhoto) =>
  isOfTask(photo) ? getTaskKey({task_type_id: photo.taskTypeId, id: photo.taskId}) : String(photo.workOrderId)

export type WorkOrderPhotoUploadStatus = 'pending' | 'uploading' | 'failed' | 'success'

/** A photo in the queue, as tasks and the uploads sheet show it. */
export type WorkOrderPhotoUpload = Pick<PhotoUpload, 'image' | 'isRefused' | 'reason'> & {
  status: WorkOrderPhotoUploadStatus
}
type Uploads = WorkOrderPhotoUpload[]

const STATUSES: Record<FileStatus, WorkOrderPhotoUploadStatus> = {
  pending: 'pending',
  uploading: 'uploading',
  processing: 'uploading',
  error: 'failed',
  finished: 'success',
}

export const toPhotoUpload = ({image, status, isRefused, reason}: PhotoUpload): WorkOrderPhotoUpload => ({
  image,
  status: STATUSES[status],
  isRefused,
  reason,
})

const MOST_URGENT_FIRST = ['failed', 'uploading', 'pending', 'success'] as const

/** Returns the most urgent status of all photos. If there are none, it is "success". */
export const getUploadsStatus = (photos: Uploads): WorkOrderPhotoUploadStatus =>
  MOST_URGENT_FIRST.find(status => photos.some(photo => photo.status === status)) ?? 'success'

/** Whether to retry an upload automatically. If the server has refused it, the user has to decide. */
export const mayRetry = ({status, isRefused}: Pick<WorkOrderPhotoUpload, 'status' | 'isRefused'>) =>
  status === 'failed' && !isRefused

export function getQueueState(uploads: Pick<WorkOrderPhotoUpload, 'status' | 'isRefused'>[]): QueueState {
  if (uploads.some(mayRetry)) return 'failed'
  return uploads.some(({status}) => status === 'uploading') ? 'underway' : 'done'
}

export const getPhotosOfTask = (photos: Uploads, task: Pick<WorkOrderTaskItem, 'id' | 'task_type_id'>) =>
  photos.filter(({image}) => placeKeyOf(image) === getTaskKey(task))

const urgency = ({status}: WorkOrderPhotoUpload) => Math.min(2, MOST_URGENT_FIRST.indexOf(status))
const byUrgency = (a: WorkOrderPhotoUpload, b: WorkOrderPhotoUpload) => urgency(a) - urgency(b)

/**
 * Makes one group for each task, and one for the other photos of each work order. Failed photos come first, then running
 * uploads. The groups are in this order, too.
 */
export function groupByPlace(photos: Uploads) {
  const groups = new Map<string, Uploads>()
  for (const photo of photos) {
    const key = placeKeyOf(photo.image)
    groups.set(key, [...(groups.get(key) ?? []), photo])
  }
  return [...groups]
    .map(([key, items]) => ({key, items: items.sort(byUrgency)}))
    .sort((a, b) => byUrgency(a.items[0], b.items[0]))
}
