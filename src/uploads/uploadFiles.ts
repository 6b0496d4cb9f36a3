import {fetchAndValidate} from '@/api/fetchAndValidate'
import {getFreshToken} from '@/kernel/freshToken'
import {putFile} from '@/platform/putFile'

import type {WorkOrderUploadFile} from './photoFiles'
import {type PresignedUpload, requestPresignedUrls, VALID_CDN_TYPES} from './presignedUrls'

export const FileStatusString = {
  ERROR: 'error',
  FINISHED: 'finished',
  PENDING: 'pending',
  PROCESSING: 'processing',
  UPLOADING: 'uploading',
} as const
export type FileStatus = (typeof FileStatusString)[keyof typeof FileStatusString]
/** `progress` in whole percent, once there is any. */
export type FileUploadProgress = {progress?: number; status: FileStatus}

type FileKind = keyof typeof VALID_CDN_TYPES

export type UploadTarget = {
  /** Where a stored file is registered with the record that it belongs to; missing when that is unknown. */
  path?: string
  toRecord: (file: WorkOrderUploadFile, url: string) => object
  /** The kinds that are told apart, each with an answer list of its own. */
  kinds: FileKind[]
}

export type UploadListeners = {
  onProgress: (file: WorkOrderUploadFile, progress: FileUploadProgress) => void
  /** The platform has the file for good, though it is still busy with it. */
  onRegistered?: (file: WorkOrderUploadFile) => void
}

const PROCESSING_MS_PER_MEGABYTE = 3000
const MAX_PROCESSING_MS = 10_000

/** How long the platform is busy with files that it was just told of. */
export const calculateTimeout = (files: {size?: number}[]) =>
  Math.min(
    MAX_PROCESSING_MS,
    Math.max(...files.map(({size = 0}) => (size / 1_000_000) * PROCESSING_MS_PER_MEGABYTE)),
  )

/**
 * Stores the files and registers each with its record. Yields what the registrations answered, in one list for each
 * kind of file. Rejects with the first failure, while the other files go on and keep telling their progress.
 */
export async function uploadFiles(
  files: WorkOrderUploadFile[],
  target: UploadTarget,
  listeners: UploadListeners,
) {
  if (files.length === 0) throw new Error('There are no valid files to upload!')
  for (const file of files) listeners.onProgress(file, {status: 'uploading'})

  const kindOf = ({type}: WorkOrderUploadFile): FileKind => {
    if (type.includes('image')) return 'images'
    return type.includes('pdf') && target.kinds.includes('pdf') ? 'pdf' : 'other'
  }
  return Promise.all(
    target.kinds.map(kind =>
      uploadGroup(
        files.filter(file => kindOf(file) === kind),
        kind,
        target,
        listeners,
      ),
    ),
  )
}

async function uploadGroup(
  files: WorkOrderUploadFile[],
  kind: FileKind,
  {path, toRecord}: UploadTarget,
  listeners: UploadListeners,
): Promise<unknown[]> {
  if (files.length === 0) return []
  if (!path) throw new Error('No file upload url provided')

  const names = files.map(({name}) => name)
  // Whoever begins an upload also registers it: this token is renewed for nobody else.
  const token = getFreshToken()
  const request = token.then(jwt => requestPresignedUrls(jwt, names, VALID_CDN_TYPES[kind]))
  const addresses = await request.catch(cause => {
    for (const file of files) listeners.onProgress(file, {status: 'error'})
    throw new Error('An error occurred while getting presigned urls!', {cause})
  })
  const auth = {apiJWT: await token, apiToken: ''}
  const register = (record: object) =>
    fetchAndValidate<unknown>(path, auth, {method: 'POST', body: JSON.stringify([record])})
  return Promise.all(
    files.map((file, index) =>
      uploadAndRegisterFile(file, addresses[index], url => register(toRecord(file, url)), listeners),
    ),
  )
}

async function uploadAndRegisterFile(
  file: WorkOrderUploadFile,
  address: PresignedUpload | undefined,
  registerAt: (url: string) => Promise<unknown>,
  {onProgress, onRegistered}: UploadListeners,
) {
  let progress: number | undefined
  let answer: unknown
  try {
    if (!address) throw new Error('There is no address to store it at')
    await putFile(address.upload_url, file, ({loaded, total}) => {
      progress = Math.round((loaded * 100) / total)
      onProgress(file, {progress, status: 'uploading'})
    })
    answer = await registerAt(address.download_url)
  } catch (cause) {
    onProgress(file, {progress, status: 'error'})
    const {message} = cause as Error
    throw new Error(`An error occurred while uploading ${file.name}: ${message}`, {cause})
  }
  onRegistered?.(file)
  onProgress(file, {progress: 100, status: 'processing'})
  await new Promise(resolve => setTimeout(resolve, calculateTimeout([file])))
  onProgress(file, {progress: 100, status: 'finished'})
  return answer
}
