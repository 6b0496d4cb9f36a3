import {refusalOf, type RequestAuth} from '@/api/fetchAndValidate'
import {isRefusal} from '@/api/isRefusal'
import {tieToUser} from '@/api/sameUser'
import {isReported} from '@/api/thunks/follow'
import type {LocalPhoto} from '@/api-types/uploads'
import {getFreshToken} from '@/kernel/freshToken'
import {logError} from '@/platform/logError'
import {putFile} from '@/platform/putFile'
import type {UploadProgress} from '@/platform/putFile.types'
import {takeTurns} from '@/platform/takeTurns'

import {rememberStoredUrl, removeLocalPhotos} from '../localPhotos'
import {type CdnType, type PresignedUpload, requestPresignedUrls, VALID_CDN_TYPES} from '../presignedUrls'
import {registerPhoto} from '../registerPhoto'

export const FileStatusString = {
  ERROR: 'error',
  FINISHED: 'finished',
  PENDING: 'pending',
  PROCESSING: 'processing',
  UPLOADING: 'uploading',
} as const
export type FileStatus = (typeof FileStatusString)[keyof typeof FileStatusString]
/** `progress` in whole percent, once there is any. */
export type FileUploadProgress = {progress?: number; status: FileStatus; isRefused?: boolean; reason?: string}

type OnProgress = (file: LocalPhoto, progress: FileUploadProgress) => void

const PROCESSING_MS_PER_MEGABYTE = 3000
const MAX_PROCESSING_MS = 10_000

/** How long the platform is busy with files that it was just told of. */
export const calculateTimeout = (files: {size?: number}[]) =>
  Math.min(
    MAX_PROCESSING_MS,
    Math.max(...files.map(({size = 0}) => (size / 1_000_000) * PROCESSING_MS_PER_MEGABYTE)),
  )

function cdnTypeOf({type}: LocalPhoto): CdnType {
  if (type.includes('image')) return VALID_CDN_TYPES.images
  return type.includes('pdf') ? VALID_CDN_TYPES.pdf : VALID_CDN_TYPES.other
}

/** Stores the files and registers each with its work order. Resolves once each has come to an end, good or bad. */
export async function uploadFiles(files: LocalPhoto[], tell: OnProgress) {
  const onProgress: OnProgress = (file, progress) => {
    if (!discarded.has(file.id)) tell(file, progress)
  }
  for (const file of files) onProgress(file, {status: 'uploading'})
  const uploads = Object.values(VALID_CDN_TYPES).flatMap(type => {
    const group = files.filter(file => cdnTypeOf(file) === type)
    if (group.length === 0) return []
    const preparation = prepare(group, type)
    preparation.catch(isReported) // Files that are still under way don't wait for it.
    const upload = async (file: LocalPhoto, onSent: OnSent) => {
      const {auth, addresses} = await preparation
      return send(file, addresses.get(file), auth, onSent)
    }
    return group.map(file => follow(file, upload, onProgress))
  })
  await Promise.all(uploads)
}

/** Where files were stored that may be registered since, whoever has heard of it: sent anew, they would be there twice. */
const storedAt = new Map<string, string>()
const findStored = ({id, storedUrl}: LocalPhoto) => storedAt.get(id) ?? storedUrl

async function prepare(files: LocalPhoto[], type: CdnType) {
  // Whoever begins an upload also registers it: this token is renewed for nobody else.
  const assertSameUser = tieToUser(files[0].userId)
  const token = await getFreshToken()
  assertSameUser()
  const unstored = files.filter(file => !findStored(file))
  const names = unstored.map(({name}) => name)
  const found = names.length > 0 ? await requestPresignedUrls(token, names, type) : []
  return {
    auth: {apiJWT: token, apiToken: ''},
    addresses: new Map(unstored.map((file, index) => [file, found[index]])),
  }
}

const inTurn = takeTurns(3)

type OnSent = (progress: UploadProgress) => void

/** Uploads under way, by file. They outlive a sign-out, after which their user may want to go on with them. */
const running = new Map<string, Promise<string>>()

const discarded = new Set<string>()

/** Takes files off this device. One that is under way no longer gets to its work order, either. */
export function discardFiles(files: LocalPhoto[]) {
  for (const {id} of files) discarded.add(id)
  return removeLocalPhotos(files)
}

/** Tells how far a file is on its way. */
async function follow(
  file: LocalPhoto,
  upload: (file: LocalPhoto, onSent: OnSent) => Promise<string>,
  onProgress: OnProgress,
) {
  let progress: number | undefined
  const onSent = ({loaded, total}: UploadProgress) => {
    const percent = Math.round((loaded * 100) / total)
    if (percent === progress) return
    progress = percent
    onProgress(file, {progress, status: 'uploading'})
  }
  const run =
    running.get(file.id) ?? inTurn(() => upload(file, onSent)).finally(() => running.delete(file.id))
  running.set(file.id, run)
  try {
    const uri = await run
    onProgress(file, {progress: 100, status: 'processing'})
    await new Promise(resolve => setTimeout(resolve, calculateTimeout([file])))
    // Should it stay on the device, the next run finds out that it has arrived.
    await removeLocalPhotos([file]).catch(error => logError('Uploaded file stays on the device', {error}))
    onProgress({...file, uri}, {progress: 100, status: 'finished'})
  } catch (error) {
    logError(`An error occurred while uploading ${file.name}`, {error})
    onProgress(file, {progress, status: 'error', isRefused: isRefusal(error), reason: refusalOf(error)})
  }
}

/** The app may end after any step: the next run goes on from what the device remembers. Yields where the file is now. */
async function send(
  file: LocalPhoto,
  address: PresignedUpload | undefined,
  auth: RequestAuth,
  onSent: OnSent,
) {
  const earlier = findStored(file)
  const url = earlier ?? (await store(file, address, onSent))
  const registration = {
    path: `/work-orders/${file.workOrderId}/file`,
    record: toWorkOrderFileRecord(file, url),
    url,
    isRepeated: Boolean(earlier),
    isWanted: () => !discarded.has(file.id),
  }
  await registerPhoto(file, registration, auth)
  return url
}

async function store(file: LocalPhoto, address: PresignedUpload | undefined, onSent: OnSent) {
  if (!address) throw new Error('There is no address to store it at')
  // A browser would send its own page for it.
  if (!file.uri) throw new Error('The file is not on this device any more')
  await putFile(address.upload_url, file, onSent)
  storedAt.set(file.id, address.download_url)
  await rememberStoredUrl(file.id, address.download_url).catch(error => logError('Stored file', {error}))
  return address.download_url
}

const toWorkOrderFileRecord = ({name, type, size, lastModified}: LocalPhoto, url: string) => ({
  date_updated: new Date(lastModified).toISOString(),
  mime_type: type,
  original_filename: name,
  size_bytes: size,
  url,
})
