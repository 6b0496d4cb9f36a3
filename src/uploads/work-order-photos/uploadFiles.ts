import {refusalOf} from '@/api/request/fetchAndValidate'
import {isRefusal} from '@/api/request/isRefusal'
import {tieToUser} from '@/api/request/sameUser'
import {isReported} from '@/api/thunks/follow'
import type {LocalPhoto} from '@/api-types/uploads'
import {getFreshToken} from '@/kernel/freshToken'
import {logError} from '@/platform/logError'
import type {UploadProgress} from '@/platform/putFile.types'

import {bringPhoto, isDiscarded, isStored, releaseWhenShown} from '../bringPhoto'
import {type CdnType, requestPresignedUrls, VALID_CDN_TYPES} from '../presignedUrls'

export const FileStatusString = {
  ERROR: 'error',
  FINISHED: 'finished',
  PENDING: 'pending',
  PROCESSING: 'processing',
  UPLOADING: 'uploading',
} as const
export type FileStatus = (typeof FileStatusString)[keyof typeof FileStatusString]
/** `progress` is a whole number of percent. It is missing until the first part of the file has been sent. */
export type FileUploadProgress = {progress?: number; status: FileStatus; isRefused?: boolean; reason?: string}

type OnProgress = (file: LocalPhoto, progress: FileUploadProgress) => void

function cdnTypeOf({type}: LocalPhoto): CdnType {
  if (type.includes('image')) return VALID_CDN_TYPES.images
  return type.includes('pdf') ? VALID_CDN_TYPES.pdf : VALID_CDN_TYPES.other
}

/** Uploads files to their work orders. Resolves when each file has arrived or failed. */
export async function uploadFiles(files: LocalPhoto[], tell: OnProgress) {
  const onProgress: OnProgress = (file, progress) => {
    if (!isDiscarded(file)) tell(file, progress)
  }
  for (const file of files) onProgress(file, {status: 'uploading'})
  const uploads = Object.values(VALID_CDN_TYPES).flatMap(type => {
    const group = files.filter(file => cdnTypeOf(file) === type)
    if (group.length === 0) return []
    const preparation = prepare(group, type)
    preparation.catch(isReported) // Nothing awaits this if the files are already being uploaded.
    return group.map(file => upload(file, preparation, onProgress))
  })
  await Promise.all(uploads)
}

async function prepare(files: LocalPhoto[], type: CdnType) {
  // The files must be registered by their own user. Another user may have signed in while the token was renewed.
  const assertSameUser = tieToUser(files[0].userId)
  const token = await getFreshToken()
  assertSameUser()
  const unstored = files.filter(file => !isStored(file))
  const names = unstored.map(({name}) => name)
  const found = names.length > 0 ? await requestPresignedUrls(token, names, type) : []
  return {
    auth: {apiJWT: token, apiToken: ''},
    addresses: new Map(unstored.map((file, index) => [file, found[index]])),
  }
}

/** Uploads one file, and reports its progress and its result. */
async function upload(file: LocalPhoto, preparation: ReturnType<typeof prepare>, onProgress: OnProgress) {
  let progress: number | undefined
  const onSent = ({loaded, total}: UploadProgress) => {
    const percent = Math.round((loaded * 100) / total)
    if (percent === progress) return
    progress = percent
    onProgress(file, {progress, status: 'uploading'})
  }
  try {
    const uri = await bringPhoto(file, {
      getAuth: async () => (await preparation).auth,
      getAddress: async () => (await preparation).addresses.get(file),
      onSent,
      path: `/work-orders/${file.workOrderId}/file`,
      record: {date_updated: new Date(file.lastModified).toISOString(), original_filename: file.name},
    })
    onProgress(file, {progress: 100, status: 'processing'})
    await releaseWhenShown(file)
    onProgress({...file, uri: uri ?? file.uri}, {progress: 100, status: 'finished'})
  } catch (error) {
    logError(`An error occurred while uploading ${file.name}`, {error})
    onProgress(file, {progress, status: 'error', isRefused: isRefusal(error), reason: refusalOf(error)})
  }
}
