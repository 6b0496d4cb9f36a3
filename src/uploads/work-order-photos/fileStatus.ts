import type {FileStatus, PhotoUpload} from '@/store/photoUploads'
import {colors} from '@/ui-kit/colors'

/** The texts and colours for the list of uploads. */

const UNITS = ['Bytes', 'KB', 'MB', 'GB']

export function formatBytes(bytes = 0) {
  if (bytes === 0) return '0 Bytes'
  const unit = Math.min(Math.floor(Math.log2(bytes) / 10), UNITS.length - 1)
  return `${Number((bytes / 1024 ** unit).toFixed(2))} ${UNITS[unit]}`
}

/** Returns "JPEG" for "image/jpeg". */
export function formatType(mimeType = '') {
  const parts = mimeType.split('/')
  return parts.length === 2 ? parts[1].toUpperCase() : 'FILE'
}

const {$color_primary_blue, $color_primary_green, $color_primary_red, $color_gray_100} = colors

const RING_COLORS: Partial<Record<FileStatus, string>> = {
  error: $color_primary_red,
  finished: $color_primary_green,
  pending: $color_primary_green,
  uploading: $color_primary_blue,
}
const TRACKED: (FileStatus | undefined)[] = ['error', 'finished', 'uploading']

export const getProgressColor = (status?: FileStatus) => (status && RING_COLORS[status]) ?? 'transparent'

export const getProgressBackgroundColor = (status?: FileStatus) =>
  TRACKED.includes(status) ? $color_gray_100 : 'transparent'

export type ProgressByFile = Record<string, Pick<PhotoUpload, 'progress' | 'status'>>

export function calculateFileStatuses(uploadProgressByFile: ProgressByFile = {}) {
  const statuses = Object.values(uploadProgressByFile).map(({status}) => status)
  const any = (status: FileStatus) => statuses.includes(status)
  const all = (status: FileStatus) => any(status) && statuses.every(one => one === status)
  return {
    allFilesHaveError: all('error'),
    anyFilesHaveError: any('error'),
    anyFilesUploading: any('uploading'),
    anyFilesProcessing: any('processing'),
    anyFilesFinished: any('finished'),
    allFilesFinished: all('finished'),
  }
}
type FileStatuses = ReturnType<typeof calculateFileStatuses>

const hasSettled = ({allFilesFinished, allFilesHaveError}: FileStatuses) =>
  allFilesFinished || allFilesHaveError

export const getTintColor = (statuses: FileStatuses) =>
  hasSettled(statuses) ? 'transparent' : $color_primary_blue

export const getBackgroundColor = (statuses: FileStatuses) =>
  hasSettled(statuses) ? 'transparent' : $color_gray_100

export function getLabelTitle(statuses: FileStatuses) {
  if (statuses.anyFilesHaveError) return 'There was an Error!'
  if (statuses.anyFilesUploading) return 'Uploading...'
  if (statuses.anyFilesProcessing) return 'Processing...'
  return statuses.allFilesFinished ? 'Finished!' : undefined
}

export function getLabelText(statuses: FileStatuses) {
  if (statuses.allFilesHaveError) return 'There was an error uploading your images, please try again.'
  if (statuses.anyFilesHaveError)
    return 'There was an error uploading one of your images, but do not worry the rest are safe!'
  if (statuses.anyFilesUploading) return 'We are uploading your images, please stand by.'
  if (statuses.anyFilesProcessing) return 'Your images are being processed right now.'
  return statuses.allFilesFinished ? 'All images have been successfully uploaded!' : undefined
}

/** Returns the average progress of all files, in percent. */
export function getCurrentUploadProgress(uploadProgressByFile: ProgressByFile) {
  const files = Object.values(uploadProgressByFile)
  const sum = files.reduce((total, {progress = 0}) => total + progress, 0)
  return sum && sum / files.length
}
