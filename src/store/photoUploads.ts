import type {LocalPhoto} from '@/api-types/uploads'

import {createSlice} from './createSlice'
import type {Table} from './tables'

/** A photo on its way to a work order. It stays here until the work order shows it, whatever screen the user is on. */
export type PhotoUpload = {
  file: LocalPhoto
  /** In whole percent. undefined until the upload has made progress. */
  progress?: number
  status: 'error' | 'finished' | 'pending' | 'processing' | 'uploading'
  /** The server has refused the photo, and would refuse it again. */
  isRefused?: boolean
  /** Why the server has refused the photo, in its own words. */
  reason?: string
}

const {on, reducer} = createSlice({byId: {} as Table<PhotoUpload>})
export const photoUploads = reducer

export const PUT_PHOTO_UPLOAD = 'PHOTO UPLOADS / PUT'
export const putPhotoUpload = on(
  PUT_PHOTO_UPLOAD,
  (upload: PhotoUpload) => ({upload}),
  ({byId}, {upload}) => ({byId: {...byId, [upload.file.id]: upload}}),
)

export const REMOVE_PHOTO_UPLOADS = 'PHOTO UPLOADS / REMOVE'
export const removePhotoUploads = on(
  REMOVE_PHOTO_UPLOADS,
  (ids: string[]) => ({ids}),
  ({byId}, {ids}) => ({
    byId: Object.fromEntries(Object.entries(byId).filter(([id]) => !ids.includes(id))),
  }),
)
