import type {WorkOrderUploadFile} from '@/api-types/uploads'

import {createSlice} from './createSlice'
import type {Table} from './tables'

/** A photo on its way to a work order. It stays here until the work order shows it, whatever screen the user is on. */
export type PhotoUpload = {
  workOrderId: number
  file: WorkOrderUploadFile
  /** In whole percent, once there is any. */
  progress?: number
  status: 'error' | 'finished' | 'pending' | 'processing' | 'uploading'
  /** The server has said no, and would say it again. */
  isRefused?: boolean
}

const {on, reducer} = createSlice({byUri: {} as Table<PhotoUpload>})
export const photoUploads = reducer

export const PUT_PHOTO_UPLOAD = 'PHOTO UPLOADS / PUT'
export const putPhotoUpload = on(
  PUT_PHOTO_UPLOAD,
  (upload: PhotoUpload) => ({upload}),
  ({byUri}, {upload}) => ({byUri: {...byUri, [upload.file.uri]: upload}}),
)

export const REMOVE_PHOTO_UPLOADS = 'PHOTO UPLOADS / REMOVE'
export const removePhotoUploads = on(
  REMOVE_PHOTO_UPLOADS,
  (uris: string[]) => ({uris}),
  ({byUri}, {uris}) => ({
    byUri: Object.fromEntries(Object.entries(byUri).filter(([uri]) => !uris.includes(uri))),
  }),
)
