import type {PhotoUploadFile, WorkOrderUploadFile} from '@/api-types/uploads'
import type {CameraRollEntry} from '@/platform/cameraRoll.types'
import type {DevicePhoto} from '@/platform/photos.types'

export type {PhotoUploadFile, WorkOrderUploadFile}

const nameOf = ({filename, path}: DevicePhoto) => filename || path.slice(path.lastIndexOf('/') + 1)

const timeOf = ({modificationDate}: DevicePhoto) =>
  modificationDate ? Number.parseInt(modificationDate, 10) : undefined

/** Converts a photo from the camera or the library to the record for its upload. */
export function cameraMap(photo: DevicePhoto): PhotoUploadFile {
  const {path, mime, size, width, height, exif} = photo
  const filename = nameOf(photo)
  return {
    uri: path,
    filename,
    name: filename,
    type: mime,
    size,
    timestamp: timeOf(photo),
    width,
    height,
    photo_metadata: exif,
  }
}

export const cameraRollMap = ({node: {image, timestamp, type}}: CameraRollEntry): PhotoUploadFile => ({
  ...image,
  timestamp,
  type,
})

export function workOrdersCameraMap(photo: DevicePhoto): WorkOrderUploadFile {
  const lastModified = timeOf(photo) ?? Date.now()
  return {
    ...cameraMap(photo),
    name: nameOf(photo),
    size: photo.size || (photo.exif?.size as number | undefined),
    path: photo.path,
    timestamp: lastModified,
    lastModified,
  }
}

const TELLING = ['filename', 'width', 'height', 'size', 'timestamp'] as const

/**
 * Whether two records belong to the same photo, picked twice or in two places. The name alone isn't enough, because
 * cameras use the same names again. A field that is missing in one of the records is ignored.
 */
export const isSamePhoto = (one: PhotoUploadFile, other: PhotoUploadFile) =>
  one.uri === other.uri ||
  TELLING.every(
    field => one[field] === undefined || other[field] === undefined || one[field] === other[field],
  )
