import {getTaskKey, type TaskKey} from '@/api/rules/taskListRules'
import type {LocalPhoto, TaskPhotoImage} from '@/api-types/uploads'
import type {WorkOrderTaskItem} from '@/api-types/workOrders'

/** Whether a photo belongs to a task. If not, it belongs to the work order itself. */
export const isOfTask = (photo: LocalPhoto): photo is TaskPhotoImage => 'taskId' in photo

export type WorkOrderPhotoUploadStatus = 'pending' | 'uploading' | 'failed' | 'success'

export type WorkOrderPhotoUpload = {
  image: TaskPhotoImage
  status: WorkOrderPhotoUploadStatus
  /** The server has refused the photo. Only the user can know if another try makes sense. */
  isRefused?: boolean
  /** Why the server has refused the photo, in the server's words. */
  reason?: string
}

type Uploads = WorkOrderPhotoUpload[]

type Action =
  | {type: 'ADD_PHOTO'; image: TaskPhotoImage}
  | ({type: 'UPDATE_STATUS'} & WorkOrderPhotoUpload)
  /** The work order has been loaded again. It now shows the photos in `uploads` that have arrived. */
  | {type: 'SHOWN'; uploads: Uploads}
  | {type: 'CLEAR_UPLOADS'}

const keyOf = ({taskTypeId, taskId}: TaskPhotoImage) => getTaskKey({task_type_id: taskTypeId, id: taskId})

/**
 * The list of uploads that the user sees. When a photo's status changes, it moves to the end. Uploaded photos stay in
 * the list until their task shows them, and all other photos of the task have been uploaded too.
 */
export function workOrderPhotoUploadsReducer(photos: Uploads, action: Action): Uploads {
  if (action.type === 'CLEAR_UPLOADS') return []
  if (action.type === 'SHOWN') {
    const unfinished = photos.filter(({status}) => status !== 'success').map(({image}) => keyOf(image))
    return photos.filter(photo => !action.uploads.includes(photo) || unfinished.includes(keyOf(photo.image)))
  }
  const {type, image, ...outcome} = action
  const others = photos.filter(other => other.image.id !== image.id)
  if (type === 'ADD_PHOTO') return [...others, {image, status: 'uploading'}]

  const isCleared = others.length === photos.length
  if (isCleared) return photos
  return [...others, {image, ...(outcome as Omit<WorkOrderPhotoUpload, 'image'>)}]
}

const MOST_URGENT_FIRST = ['failed', 'uploading', 'pending', 'success'] as const

/** Returns the most urgent status of all photos. If there are none, it is "success". */
export const getUploadsStatus = (photos: Uploads): WorkOrderPhotoUploadStatus =>
  MOST_URGENT_FIRST.find(status => photos.some(photo => photo.status === status)) ?? 'success'

export const getPhotosOfTask = (photos: Uploads, task: Pick<WorkOrderTaskItem, 'id' | 'task_type_id'>) =>
  photos.filter(({image}) => keyOf(image) === getTaskKey(task))

const urgency = ({status}: WorkOrderPhotoUpload) => Math.min(2, MOST_URGENT_FIRST.indexOf(status))
const byUrgency = (a: WorkOrderPhotoUpload, b: WorkOrderPhotoUpload) => urgency(a) - urgency(b)

/** Makes one group for each task. Failed photos come first, then running uploads. The groups are in this order, too. */
export function groupByTask(photos: Uploads) {
  const groups = new Map<TaskKey, Uploads>()
  for (const photo of photos) {
    const key = keyOf(photo.image)
    groups.set(key, [...(groups.get(key) ?? []), photo])
  }
  return [...groups]
    .map(([key, items]) => ({key, items: items.sort(byUrgency)}))
    .sort((a, b) => byUrgency(a.items[0], b.items[0]))
}
