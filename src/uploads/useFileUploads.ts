import {useState} from 'react'

import {TASK_TYPE_ID} from '@/api-types/ids'

import type {WorkOrderUploadFile} from './photoFiles'
import {type FileUploadProgress, uploadFiles, type UploadListeners, type UploadTarget} from './uploadFiles'

/** Uploads to one target after another, and holds how far each file is, by its name. */
function useUploads() {
  const [uploadProgressByFile, setProgress] = useState<Record<string, FileUploadProgress>>({})
  const onProgress: UploadListeners['onProgress'] = ({name}, progress) =>
    setProgress(all => ({...all, [name]: progress}))

  return {
    uploadProgressByFile,
    upload: (
      files: WorkOrderUploadFile[],
      target: UploadTarget,
      onRegistered?: UploadListeners['onRegistered'],
    ) => uploadFiles(files, target, {onProgress, onRegistered}),
  }
}

const TASK_RESOURCES: Record<number, string | undefined> = {
  [TASK_TYPE_ID.Boolean]: 'work-order-checklist-items',
  [TASK_TYPE_ID.State]: 'work-order-state-items',
  [TASK_TYPE_ID.TextInput]: 'work-order-text-items',
  [TASK_TYPE_ID.SingleSelect]: 'work-order-single-select-items',
}

export function getTaskItemPhotosUrl(taskId?: number, taskTypeId?: number) {
  const resource = TASK_RESOURCES[taskTypeId ?? 0]
  return taskId && resource ? `/${resource}/${taskId}/photos` : undefined
}

const toTaskItemPhotoRecord: UploadTarget['toRecord'] = ({name, type, size}, url) => ({
  filename: name,
  mime_type: type,
  size_bytes: size,
  url,
})

type TaskUploadOptions = {
  overrideTaskId?: number
  overrideTaskTypeId?: number
  onRegistered?: UploadListeners['onRegistered']
}

/** Uploads photos of a task: of the one given here, or of another one for a single call. */
export function useTaskItemPhotoUploads({taskId, taskTypeId}: {taskId?: number; taskTypeId?: number} = {}) {
  const {upload, uploadProgressByFile} = useUploads()
  return {
    uploadProgressByFile,
    uploadFiles(
      files: WorkOrderUploadFile[],
      {overrideTaskId, overrideTaskTypeId, onRegistered}: TaskUploadOptions = {},
    ) {
      const isOther = overrideTaskId && overrideTaskTypeId
      const target: UploadTarget = {
        path: isOther
          ? getTaskItemPhotosUrl(overrideTaskId, overrideTaskTypeId)
          : getTaskItemPhotosUrl(taskId, taskTypeId),
        kinds: ['images', 'other'],
        toRecord: toTaskItemPhotoRecord,
      }
      return upload(files, target, onRegistered)
    },
  }
}

const toWorkOrderFileRecord: UploadTarget['toRecord'] = ({name, type, size, lastModified}, url) => ({
  date_updated: new Date(lastModified).toISOString(),
  mime_type: type,
  original_filename: name,
  size_bytes: size,
  url,
})

/** Uploads photos and other files of a work order. */
export function useWorkOrderUploads({workOrderId}: {workOrderId: number}) {
  const {upload, uploadProgressByFile} = useUploads()
  const target: UploadTarget = {
    path: `/work-orders/${workOrderId}/file`,
    kinds: ['images', 'other', 'pdf'],
    toRecord: toWorkOrderFileRecord,
  }
  return {
    uploadProgressByFile,
    uploadFiles: (files: WorkOrderUploadFile[]) => upload(files, target),
  }
}
