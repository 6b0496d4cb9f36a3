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

/** How a photo gets from this device to its work order, or to a task of it: stored first, then registered there. */

type Way = {
  /** Where the file server takes it. Not asked for when the file is there already. */
  getAddress: () => Promise<PresignedUpload | undefined>
  onSent?: (progress: UploadProgress) => void
  /** In whose name it is registered. */
  getAuth: () => Promise<RequestAuth>
  path: string
  /** What its record says beside what all of them do. */
  record: object
}

/** On a bad line, many at once would wait in silence until each is given up. */
const inTurn = takeTurns(3)

/** Under way, by photo. They outlive a sign-out, after which their user may want to go on with them. */
const running = new Map<string, Promise<string | undefined>>()

/** Where each photo is stored. It may be on its work order already: stored once more, it would be there twice. */
const storedAt = new Map<string, string>()
const findStored = ({id, storedUrl}: LocalPhoto) => storedAt.get(id) ?? storedUrl

export const isStored = (photo: LocalPhoto) => findStored(photo) !== undefined

const discarded = new Set<string>()
export const isDiscarded = ({id}: LocalPhoto) => discarded.has(id)

/** Takes photos off this device. One that is under way no longer gets to its work order, either. */
export function discardPhotos(photos: LocalPhoto[]) {
  for (const {id} of photos) discarded.add(id)
  return removeLocalPhotos(photos).catch(error => logError('Discarded photos stay on the device', {error}))
}

/**
 * Brings a photo to where it belongs, once: whoever asks for it again meanwhile waits for the same upload. Resolves with
 * its address there, or with nothing if it was discarded.
 */
export function bringPhoto(photo: LocalPhoto, way: Way) {
  const {id} = photo
  const run = running.get(id) ?? inTurn(() => bring(photo, way)).finally(() => running.delete(id))
  running.set(id, run)
  return run
}

/** The app may end after any step: the next run goes on from what the device remembers. */
async function bring(photo: LocalPhoto, way: Way) {
  if (isDiscarded(photo)) return undefined
  const earlier = findStored(photo)
  const url = earlier ?? (await store(photo, way))
  const auth = await way.getAuth()
  const find = () => findOnWorkOrder(photo.workOrderId, url, auth)
  // An earlier try may have got through, and its answer got lost.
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

/** A photo without a file may have been discarded earlier, when the device was too full to take it off its list. */
const findFile = async ({id, uri}: LocalPhoto) =>
  uri || (await fileStore.findFile(id)) || refuse('This photo is not on this device any more.')

async function store(photo: LocalPhoto, {getAddress, onSent}: Way) {
  const uri = await findFile(photo)
  const address = await getAddress()
  if (!address) throw new Error('There is no address to store it at')
  await putFile(address.upload_url, {...photo, uri}, onSent)
  storedAt.set(photo.id, address.download_url)
  // A device that is full gets room by going on.
  await rememberStoredUrl(photo.id, address.download_url).catch(error => logError('Stored photo', {error}))
  return address.download_url
}

/** Whether the work order, or a task of it, already has the file. */
async function findOnWorkOrder(workOrderId: number, url: string, auth: RequestAuth) {
  const headers = {...getHeaders(auth), 'X-Fields': '{work_order_files,work_order_task_list_items}'}
  const workOrder = await fetchAndValidate<WorkOrder>(`/work-orders/${workOrderId}`, auth, {
    headers,
    isInBackground: true,
  })
  const photos = itemsOf(workOrder.work_order_task_list_items).flatMap(task => task.photos ?? [])
  const isThere = [...(workOrder.work_order_files ?? []), ...photos].some(
    file => file.url && storedNameIn(file.url) === storedNameIn(url),
  )
  return isThere || undefined
}

const PROCESSING_MS_PER_MEGABYTE = 3000
const MAX_PROCESSING_MS = 10_000

/** How long the platform is busy with files that it was just told of. */
export const calculateTimeout = (files: {size?: number}[]) =>
  Math.min(
    MAX_PROCESSING_MS,
    Math.max(...files.map(({size = 0}) => (size / 1_000_000) * PROCESSING_MS_PER_MEGABYTE)),
  )

/** Keeps a photo on this device until the platform can show it. */
export async function releaseWhenShown(photo: LocalPhoto) {
  await new Promise(resolve => setTimeout(resolve, calculateTimeout([photo])))
  // Should it stay on the device, the next run finds out that it has arrived.
  await removeLocalPhotos([photo]).catch(error => logError('Uploaded photo stays on the device', {error}))
}
