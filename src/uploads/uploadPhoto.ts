import {refuse} from '@/api/request/ApiError'
import {fetchAndValidate, getHeaders, type RequestAuth} from '@/api/request/fetchAndValidate'
import {tieToUser} from '@/api/request/sameUser'
import {required} from '@/api/request/send'
import {sendOrFind} from '@/api/request/sendOnce'
import {itemsOf} from '@/api/rules/taskListRules'
import {TASK_TYPE_ID} from '@/api-types/ids'
import type {LocalPhoto} from '@/api-types/uploads'
import type {WorkOrder} from '@/api-types/workOrders'
import {getFreshToken} from '@/kernel/freshToken'
import {fileStore} from '@/platform/fileStore'
import {limitConcurrency} from '@/platform/limitConcurrency'
import {logError} from '@/platform/logError'
import {putFile} from '@/platform/putFile'

import {findStoredUrl, isRemoved, rememberStoredUrl, removeLocalPhotos} from './localPhotos'
import {type CdnType, requestPresignedUrls, storedNameIn, VALID_CDN_TYPES} from './presignedUrls'
import {isOfTask} from './uploadRules'

/** Runs at most three uploads at a time. More would make each so slow on a bad connection that it is given up. */
const inTurn = limitConcurrency(3)

/** The running uploads, by the photo's id. They continue after a sign-out, because their user may sign in again. */
const running = new Map<string, Promise<string | undefined>>()

type OnProgress = (percent: number) => void

/**
 * Stores a photo or another file, and then adds it to its work order or task by its address. A second call for the same
 * photo waits for the first upload. Resolves with the address, or with undefined if the photo was discarded before it
 * was stored. `onProgress` gets whole percents.
 */
export function uploadPhoto(photo: LocalPhoto, onProgress?: OnProgress) {
  const {id} = photo
  const run = running.get(id) ?? upload(photo, onProgress).finally(() => running.delete(id))
  running.set(id, run)
  return run
}

async function upload(photo: LocalPhoto, onProgress?: OnProgress) {
  // With this token, the upload goes on in the name of the photo's user, even if another user signs in meanwhile.
  const assertSameUser = tieToUser(photo.userId)
  const apiJWT = await getFreshToken()
  assertSameUser()
  return inTurn(() => storeAndAdd(photo, {apiJWT, apiToken: ''}, onProgress))
}

/** The app may end after any step. After the next start, this continues from what the device has saved. */
async function storeAndAdd(photo: LocalPhoto, auth: RequestAuth, onProgress?: OnProgress) {
  const earlier = findStoredUrl(photo)
  if (isRemoved(photo)) return earlier
  const url = earlier ?? (await store(photo, auth, onProgress))
  const find = () => findOnWorkOrder(photo.workOrderId, url, auth)
  // An earlier try may have succeeded, although its answer was lost.
  if (earlier && (await find())) return url
  if (isRemoved(photo)) return url
  await findFile(photo)

  const {path, ...fields} = recordOf(photo)
  const record = {...fields, mime_type: photo.type, size_bytes: photo.size, url}
  const init = {method: 'POST', body: JSON.stringify([record]), isInBackground: true}
  await sendOrFind<unknown>({
    // Without a record in the answer, look for the photo on the server: the copy on this device will be removed.
    send: () => fetchAndValidate(path, auth, init).then(required),
    find,
  })
  return url
}

const TASK_RESOURCES: Record<number, string> = {
  [TASK_TYPE_ID.Boolean]: 'work-order-checklist-items',
  [TASK_TYPE_ID.State]: 'work-order-state-items',
  [TASK_TYPE_ID.TextInput]: 'work-order-text-items',
  [TASK_TYPE_ID.SingleSelect]: 'work-order-single-select-items',
}

/** Returns where a photo is added, and the fields of its record that differ between tasks and work orders. */
function recordOf(photo: LocalPhoto) {
  if (isOfTask(photo))
    return {path: `/${TASK_RESOURCES[photo.taskTypeId]}/${photo.taskId}/photos`, filename: photo.name}
  return {
    path: `/work-orders/${photo.workOrderId}/file`,
    date_updated: new Date(photo.lastModified).toISOString(),
    original_filename: photo.name,
  }
}

/**
 * Finds the file of a photo, or rejects. It may be missing because the photo was discarded while the device was too
 * full to change the list of photos.
 */
const findFile = async ({id, uri}: LocalPhoto) =>
  uri || (await fileStore.findFile(id)) || refuse('This photo is not on this device any more.')

function cdnTypeOf({type}: LocalPhoto): CdnType {
  if (type.includes('image')) return VALID_CDN_TYPES.images
  return type.includes('pdf') ? VALID_CDN_TYPES.pdf : VALID_CDN_TYPES.other
}

async function store(photo: LocalPhoto, {apiJWT}: RequestAuth, onProgress?: OnProgress) {
  const uri = await findFile(photo)
  // Ask for the address right before it is used, because it expires, and many photos may wait for their turn.
  const [address] = await requestPresignedUrls(apiJWT, [photo.name], cdnTypeOf(photo))
  if (!address) throw new Error('There is no address to store it at')
  await putFile(address.upload_url, {...photo, uri}, ({loaded, total}) =>
    onProgress?.(Math.round((loaded * 100) / total)),
  )
  // A full device can't save the address. Continue all the same: when the upload has finished, there is room again.
  await rememberStoredUrl(photo.id, address.download_url).catch(error => logError('Stored photo', {error}))
  return address.download_url
}

/** Returns the names under which the files of a work order and the photos of its tasks are stored. */
export function storedNamesOf({
  work_order_files,
  work_order_task_list_items,
}: Partial<Pick<WorkOrder, 'work_order_files' | 'work_order_task_list_items'>>) {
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
