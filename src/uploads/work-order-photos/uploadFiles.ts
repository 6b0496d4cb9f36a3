import {assertConfirmed} from '@/api/answers'
import {fetchAndValidate, type RequestAuth} from '@/api/fetchAndValidate'
import {isRefusal} from '@/api/isRefusal'
import {sendOrFind} from '@/api/sendOnce'
import {isReported} from '@/api/thunks/follow'
import {getFreshToken} from '@/kernel/freshToken'
import {logError} from '@/platform/logError'
import {putFile} from '@/platform/putFile'
import type {UploadProgress} from '@/platform/putFile.types'
import {takeTurns} from '@/utils/takeTurns'

import {forgetUpload, rememberStored} from '../keptUploads'
import type {WorkOrderUploadFile} from '../photoFiles'
import {type CdnType, type PresignedUpload, requestPresignedUrls, VALID_CDN_TYPES} from '../presignedUrls'

export const FileStatusString = {
  ERROR: 'error',
  FINISHED: 'finished',
  PENDING: 'pending',
  PROCESSING: 'processing',
  UPLOADING: 'uploading',
} as const
export type FileStatus = (typeof FileStatusString)[keyof typeof FileStatusString]
/** `progress` in whole percent, once there is any. */
export type FileUploadProgress = {progress?: number; status: FileStatus; isRefused?: boolean}

/** The record that files belong to. */
type Target = {
  /** Where a stored file is registered with it. */
  path: string
  toRecord: (file: WorkOrderUploadFile, url: string) => object
  /** What it knows of the file at this address: a registration may get through and its answer get lost. */
  find: (url: string, auth: RequestAuth) => Promise<unknown>
}
type OnProgress = (file: WorkOrderUploadFile, progress: FileUploadProgress) => void

const PROCESSING_MS_PER_MEGABYTE = 3000
const MAX_PROCESSING_MS = 10_000

/** How long the platform is busy with files that it was just told of. */
export const calculateTimeout = (files: {size?: number}[]) =>
  Math.min(
    MAX_PROCESSING_MS,
    Math.max(...files.map(({size = 0}) => (size / 1_000_000) * PROCESSING_MS_PER_MEGABYTE)),
  )

function cdnTypeOf({type}: WorkOrderUploadFile): CdnType {
  if (type.includes('image')) return VALID_CDN_TYPES.images
  return type.includes('pdf') ? VALID_CDN_TYPES.pdf : VALID_CDN_TYPES.other
}

/** Stores the files and registers each with its record. Resolves once each has come to an end, good or bad. */
export async function uploadFiles(files: WorkOrderUploadFile[], target: Target, onProgress: OnProgress) {
  for (const file of files) onProgress(file, {status: 'uploading'})
  const uploads = Object.values(VALID_CDN_TYPES).flatMap(type => {
    const group = files.filter(file => cdnTypeOf(file) === type)
    if (group.length === 0) return []
    const preparation = prepare(group, type)
    preparation.catch(isReported) // Files that are still under way don't wait for it.
    return group.map((file, index) =>
      follow(
        file,
        async onSent => {
          const {auth, addresses} = await preparation
          await store(file, addresses[index], target, auth, onSent)
        },
        onProgress,
      ),
    )
  })
  await Promise.all(uploads)
}

async function prepare(files: WorkOrderUploadFile[], type: CdnType) {
  // Whoever begins an upload also registers it: this token is renewed for nobody else.
  const token = await getFreshToken()
  const names = files.map(({name}) => name)
  return {auth: {apiJWT: token, apiToken: ''}, addresses: await requestPresignedUrls(token, names, type)}
}

const inTurn = takeTurns(3)

/** Uploads under way, by file. They outlive a sign-out, after which their user may want to go on with them. */
const running = new WeakMap<WorkOrderUploadFile, Promise<void>>()

/** Tells how far a file is on its way. */
async function follow(
  file: WorkOrderUploadFile,
  upload: (onSent: (progress: UploadProgress) => void) => Promise<void>,
  onProgress: OnProgress,
) {
  let progress: number | undefined
  const onSent = ({loaded, total}: UploadProgress) => {
    const percent = Math.round((loaded * 100) / total)
    if (percent === progress) return
    progress = percent
    onProgress(file, {progress, status: 'uploading'})
  }
  const run = running.get(file) ?? inTurn(() => upload(onSent)).finally(() => running.delete(file))
  running.set(file, run)
  try {
    await run
  } catch (error) {
    logError(`An error occurred while uploading ${file.name}`, {error})
    onProgress(file, {progress, status: 'error', isRefused: isRefusal(error)})
    return
  }
  void forgetUpload(file)
  onProgress(file, {progress: 100, status: 'processing'})
  await new Promise(resolve => setTimeout(resolve, calculateTimeout([file])))
  onProgress(file, {progress: 100, status: 'finished'})
}

/** Where files were stored that may be registered since, whoever has heard of it: sent anew, they would be there twice. */
const storedAt = new WeakMap<WorkOrderUploadFile, string>()

/** Of a file that an earlier run of the app has stored. */
export const recallStored = (file: WorkOrderUploadFile, url: string) => void storedAt.set(file, url)

async function store(
  file: WorkOrderUploadFile,
  address: PresignedUpload | undefined,
  {path, toRecord, find}: Target,
  auth: RequestAuth,
  onSent: (progress: UploadProgress) => void,
) {
  if (!address) throw new Error('There is no address to store it at')
  const {upload_url, download_url} = address
  const earlier = storedAt.get(file)
  if (earlier && (await find(earlier, auth))) return

  await putFile(upload_url, file, onSent)
  storedAt.set(file, download_url)
  await rememberStored(file, download_url)
  const init = {method: 'POST', body: JSON.stringify([toRecord(file, download_url)]), isInBackground: true}
  await sendOrFind<unknown>({
    send: async () => assertConfirmed(await fetchAndValidate(path, auth, init)),
    find: () => find(download_url, auth),
  })
}
