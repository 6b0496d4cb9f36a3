/** Files on their way from this device to the platform. */

/** A photo that was picked to go with a record. */
export type PhotoUploadFile = {
  /** The place of the file on this device. */
  uri: string
  filename: string
  name?: string
  type: string
  /** In bytes. Missing for photos from the camera roll. */
  size?: number
  /** Milliseconds since 1970. */
  timestamp?: number
  width: number
  height: number
  photo_metadata?: Record<string, unknown>
}

/** A photo or another file of a work order or of one of its tasks. */
export type WorkOrderUploadFile = PhotoUploadFile & {
  name: string
  path: string
  timestamp: number
  lastModified: number
}

/** A photo that waits on this device until its work order, or the task, shows it. */
export type LocalPhoto = WorkOrderUploadFile & {
  /** Unique, even if two photos have the same name. It also names the copy on the device. */
  id: string
  /** The user who took the photo. No other user sees it or sends it. */
  userId: number
  workOrderId: number
  /** The photo's address on the file server. The work order may not contain the photo yet. */
  storedUrl?: string
}

/** A waiting photo of a task. */
export type TaskPhotoImage = LocalPhoto & {taskId: number; taskTypeId: number; taskName: string}

/** The work order or the task that a photo is taken for. */
export type PhotoPlace =
  Pick<LocalPhoto, 'workOrderId'> | Pick<TaskPhotoImage, 'workOrderId' | 'taskId' | 'taskTypeId' | 'taskName'>
