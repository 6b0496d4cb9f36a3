/** Files on their way from this device to the platform. */

/** A photo that was picked to go with a record. */
export type PhotoUploadFile = {
  /** Where the file lies on this device. */
  uri: string
  filename: string
  name?: string
  type: string
  /** In bytes; the camera roll does not tell it. */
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
  /** Tells it from all others, whatever they are called, and names its copy on the device. */
  id: string
  /** Who took it. Nobody else sees it or sends it. */
  userId: number
  workOrderId: number
  /** Where the file server has it. The work order may not know of it yet. */
  storedUrl?: string
}

/** A waiting photo of a task. */
export type TaskPhotoImage = LocalPhoto & {taskId: number; taskTypeId: number; taskName: string}
