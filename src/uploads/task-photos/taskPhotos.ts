import {getTaskKey, type TaskKey} from '@/api/rules/taskListRules'
import type {LocalPhoto, TaskPhotoImage} from '@/api-types/uploads'
import type {WorkOrderTaskItem} from '@/api-types/workOrders'

/** Those without a task are of the work order itself. */
export const isOfTask = (photo: LocalPhoto): photo is TaskPhotoImage => 'taskId' in photo

export type WorkOrderPhotoUploadStatus = 'pending' | 'uploading' | 'failed' | 'success'

export type WorkOrderPhotoUpload = {
  image: TaskPhotoImage
  status: WorkOrderPhotoUploadStatus
  /** The server has said no: only the user can know whether it is worth another try. */
  isRefused?: boolean
  /** Why, in its own words. */
  reason?: string
}

type Uploads = WorkOrderPhotoUpload[]

type Action =
  | {type: 'ADD_PHOTO'; image: TaskPhotoImage}
  | ({type: 'UPDATE_STATUS'} & WorkOrderPhotoUpload)
  /** The work order has been loaded with those of them that have arrived. */
  | {type: 'SHOWN'; uploads: Uploads}
  | {type: 'CLEAR_UPLOADS'}

const keyOf = ({taskTypeId, taskId}: TaskPhotoImage) => getTaskKey({task_type_id: taskTypeId, id: taskId})

/** The queue as the user sees it. What changes goes to its end; what has arrived stays until its whole task is shown. */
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

/** Of all photos together: an empty queue has been a success. */
export const getUploadsStatus = (photos: Uploads): WorkOrderPhotoUploadStatus =>
  MOST_URGENT_FIRST.find(status => photos.some(photo => photo.status === status)) ?? 'success'

export const getPhotosOfTask = (photos: Uploads, task: Pick<WorkOrderTaskItem, 'id' | 'task_type_id'>) =>
  photos.filter(({image}) => keyOf(image) === getTaskKey(task))

const urgency = ({status}: WorkOrderPhotoUpload) => Math.min(2, MOST_URGENT_FIRST.indexOf(status))
const byUrgency = (a: WorkOrderPhotoUpload, b: WorkOrderPhotoUpload) => urgency(a) - urgency(b)

/** One group for each task, with what needs the user's attention first: in each group, and among them. */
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
