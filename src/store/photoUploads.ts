import type {LocalPhoto} from '@/api-types/uploads'

import {slice, withChanges} from './slice'
import type {Table} from './tables'

export const FileStatusString = {
  ERROR: 'error',
  FINISHED: 'finished',
  PENDING: 'pending',
  PROCESSING: 'processing',
  UPLOADING: 'uploading',
} as const
export type FileStatus = (typeof FileStatusString)[keyof typeof FileStatusString]

/** A photo on its way to a work order or a task. It stays here until they show it, whatever screen the user is on. */
export type PhotoUpload = {
  image: LocalPhoto
  status: FileStatus
  /** In whole percent. undefined until the upload has made progress. */
  progress?: number
  /** The server has refused the photo, and would refuse it again. */
  isRefused?: boolean
  /** Why the server has refused the photo, in its own words. */
  reason?: string
}

/** The upload queue: all photos of the signed-in user that are on their way, in the order in which they were added. */
const {on, reducer} = slice({byId: {} as Table<PhotoUpload>})
export const photoUploads = reducer

/** Adds a photo to the queue, or begins its next try. */
export const startPhotoUpload = on(
  'PHOTO UPLOADS / START',
  (image: LocalPhoto) => ({image}),
  ({byId}, {image}) => ({byId: {...byId, [image.id]: {image, status: 'uploading'}}}),
)

/** Changes nothing if the photo has left the queue, because its user has discarded it. */
export const changePhotoUpload = on(
  'PHOTO UPLOADS / CHANGE',
  (id: string, changes: Partial<PhotoUpload>) => ({id, changes}),
  ({byId}, {id, changes}) => {
    const upload = byId[id] && withChanges(byId[id], changes)
    return upload === byId[id] ? {} : {byId: {...byId, [id]: upload}}
  },
)

export const removePhotoUploads = on(
  'PHOTO UPLOADS / REMOVE',
  (ids: string[]) => ({ids}),
  ({byId}, {ids}) => ({
    byId: Object.fromEntries(Object.entries(byId).filter(([id]) => !ids.includes(id))),
  }),
)
