import {assertConfirmed} from '@/api/request/answers'
import {fetchAndValidate, getHeaders, refuse, type RequestAuth} from '@/api/request/fetchAndValidate'
import {sendOrFind} from '@/api/request/sendOnce'
import {itemsOf} from '@/api/rules/taskListRules'
import type {LocalPhoto} from '@/api-types/uploads'
import type {WorkOrder} from '@/api-types/workOrders'
import {fileStore} from '@/platform/fileStore'
import {logError} from '@/platform/logError'
import {putFile} from '@/platform/putFile'
import type {UploadProgress} from '@/platform/putFile.types'
import {takeTurns} from '@/platform/takeTurns'

import {rememberStoredUrl, removeLocalPhotos} from './localPhotos'
import {type PresignedUpload, storedNameIn} from './presignedUrls'

/** How photos get to a work order or a task: the file is stored first, and then added there by its address. */

type Way = {
  /** Gets the address to upload the file to. Not called if the file is already stored. */
  getAddress: () => Promise<PresignedUpload | undefined>
  onSent?: (progress: UploadProgress) => void
  /** Gets the tokens of the photo's user, to add the record. */
  getAuth: () => Promise<RequestAuth>
  path: string
  /** The fields of the record that differ between work orders and tasks. */
  record: object
}

/** Runs at most three uploads at a time. More would make each so slow on a bad connection that it is given up. */
const inTurn = takeTurns(3)

/** The running uploads, by the photo's id. They continue after a sign-out, because their user may sign in again. */
const running = new Map<string, Promise<string | undefined>>()

/** The addresses of stored photos, by id. Don't store a photo twice: its work order could show it twice. */
const storedAt = new Map<string, string>()
const findStored = ({id, storedUrl}: LocalPhoto) => storedAt.get(id) ?? storedUrl

export const isStored = (photo: LocalPhoto) => findStored(photo) !== undefined

const discarded = new Set<string>()
export const isDiscarded = ({id}: LocalPhoto) => discarded.has(id)

/** Deletes photos from this device. If a photo is just being stored, it doesn't get to its work order any more. */
export function discardPhotos(photos: LocalPhoto[]) {
  for (const {id} of photos) discarded.add(id)
  return removeLocalPhotos(photos).catch(error => logError('Discarded photos stay on the device', {error}))
}

/**
 * Uploads a photo to its work order or task. A second call for the same photo waits for the first upload. Resolves with
 * the address of the stored photo, or with undefined if the photo was discarded.
 */
export function bringPhoto(photo: LocalPhoto, way: Way) {
  const {id} = photo
  const run = running.get(id) ?? inTurn(() => bring(photo, way)).finally(() => running.delete(id))
  running.set(id, run)
  return run
}

/** The app may end after any step. After the next start, this continues from what the device has saved. */
async function bring(photo: LocalPhoto, way: Way) {
  if (isDiscarded(photo)) return undefined
  const earlier = findStored(photo)
  const url = earlier ?? (await store(photo, way))
  const auth = await way.getAuth()
  const find = () => findOnWorkOrder(photo.workOrderId, url, auth)
  // An earlier try may have succeeded, although its answer was lost.
  if (earlier && (await find())) return url
  if (isDiscarded(photo)) return undefined
  await findFile(photo)

  const record = {...way.record, mime_type: photo.type, size_bytes: photo.size, url}
  const init = {method: 'POST', body: JSON.stringify([record]), isInBackground: true}
  await sendOrFind<unknown>({
    send: async () => assertConfirmed(await fetchAndValidate(way.path, auth, init)),
    find,
  })
  return url
}

/**
 * Finds the file of a photo, or rejects. It may be missing because the photo was discarded while the device was too
 * full to change the list of photos.
 */
const findFile = async ({id, uri}: LocalPhoto) =>
  uri || (await fileStore.findFile(id)) || refuse('This photo is not on this device any more.')

async function store(photo: LocalPhoto, {getAddress, onSent}: Way) {
  const uri = await findFile(photo)
  const address = await getAddress()
  if (!address) throw new Error('There is no address to store it at')
  await putFile(address.upload_url, {...photo, uri}, onSent)
  storedAt.set(photo.id, address.download_url)
  // A full device can't save the address. Continue all the same: when the upload has finished, there is room again.
  await rememberStoredUrl(photo.id, address.download_url).catch(error => logError('Stored photo', {error}))
  return address.download_url
}

/** Returns the names under which the files of a work order and the photos of its tasks are stored. */
export function storedNamesOf({
  work_order_files,
  work_order_task_list_items,
}: Pick<WorkOrder, 'work_order_files' | 'work_order_task_list_items'>) {
  const photos = itemsOf(work_order_task_list_items).flatMap(task => task.photos ?? [])
  return [...(work_order_files ?? []), ...photos].flatMap(({url}) => (url ? [storedNameIn(url)] : []))
}

/** Whether the work order, or one of its tasks, already has the file. */
async function findOnWorkOrder(workOrderId: number, url: string, auth: RequestAuth) {
  const headers = {...getHeaders(auth), 'X-Fields': '{work_order_files,work_order_task_list_items}'}
  const workOrder = await fetchAndValidate<WorkOrder>(`/work-orders/${workOrderId}`, auth, {
    headers,
    isInBackground: true,
  })
  return storedNamesOf(workOrder).includes(storedNameIn(url)) || undefined
}

const PROCESSING_MS_PER_MEGABYTE = 3000
const MAX_PROCESSING_MS = 10_000

/** Estimates how long the platform needs to process new files, in milliseconds. */
export const calculateTimeout = (files: {size?: number}[]) =>
  Math.min(
    MAX_PROCESSING_MS,
    Math.max(...files.map(({size = 0}) => (size / 1_000_000) * PROCESSING_MS_PER_MEGABYTE)),
  )

/** Waits until the platform can show a photo, then removes it from this device. */
export async function releaseWhenShown(photo: LocalPhoto) {
  await new Promise(resolve => setTimeout(resolve, calculateTimeout([photo])))
  // If it can't be removed, the app finds out after its next start that the photo has already arrived.
  await removeLocalPhotos([photo]).catch(error => logError('Uploaded photo stays on the device', {error}))
}
