import {assertConfirmed} from '@/api/answers'
import {fetchAndValidate, type RequestAuth} from '@/api/fetchAndValidate'
import {tieToUser} from '@/api/sameUser'
import {sendOrFind} from '@/api/sendOnce'
import {TASK_TYPE_ID} from '@/api-types/ids'
import {getFreshToken} from '@/kernel/freshToken'
import {logError} from '@/platform/logError'
import {putFile} from '@/platform/putFile'
import {takeTurns} from '@/utils/takeTurns'

import {findOnWorkOrder} from '../findOnWorkOrder'
import {requestPresignedUrls, VALID_CDN_TYPES} from '../presignedUrls'
import {calculateTimeout} from '../work-order-photos/uploadFiles'
import {findLocalPhoto, rememberStoredUrl, removeLocalWorkOrderPhoto} from './localPhotos'
import type {TaskPhotoImage} from './taskPhotos'

const inTurn = takeTurns(3)

/** Uploads under way, by photo. They outlive a sign-out. */
const running = new Map<string, Promise<void>>()

/**
 * Brings a photo that waits on this device to its task, once. Whoever asks for it again meanwhile waits for the same
 * upload. Resolves when the platform can show it.
 */
export function uploadTaskPhoto(photo: TaskPhotoImage) {
  const {id} = photo
  const upload =
    running.get(id) ??
    inTurn(() => send(id))
      .then(() => new Promise<void>(resolve => setTimeout(resolve, calculateTimeout([photo]))))
      .finally(() => running.delete(id))
  running.set(id, upload)
  return upload
}

/** The app may end after any step: the next run goes on from what the device remembers. */
async function send(id: string) {
  const photo = await findLocalPhoto(id)
  if (!photo) return // It has arrived meanwhile, or its owner has cleared the queue.

  const assertSameUser = tieToUser(photo.userId)
  assertSameUser()
  const url = photo.storedUrl ?? (await store(photo))
  if (!(await findLocalPhoto(id))) return // Its owner has cleared the queue while it was on its way.
  const auth = {apiJWT: await getFreshToken(), apiToken: ''}
  assertSameUser()

  const find = () => findOnWorkOrder(photo.workOrderId, url, auth)
  const wasRegistered = photo.storedUrl && (await find())
  if (!wasRegistered) await sendOrFind({send: () => register(photo, url, auth), find})

  // Should it stay on the device, the next run finds out that it has arrived.
  await removeLocalWorkOrderPhoto(photo).catch(error =>
    logError('Uploaded photo stays on the device', {error}),
  )
}

async function store(photo: TaskPhotoImage) {
  // A browser would send its own page for it.
  if (!photo.uri) throw new Error('The photo is not on this device any more')
  const [address] = await requestPresignedUrls(await getFreshToken(), [photo.name], VALID_CDN_TYPES.images)
  if (!address) throw new Error('There is no address to store it at')
  await putFile(address.upload_url, photo)
  // A device that is full gets room by going on.
  await rememberStoredUrl(photo.id, address.download_url).catch(error => logError('Stored photo', {error}))
  return address.download_url
}

const TASK_RESOURCES: Record<number, string> = {
  [TASK_TYPE_ID.Boolean]: 'work-order-checklist-items',
  [TASK_TYPE_ID.State]: 'work-order-state-items',
  [TASK_TYPE_ID.TextInput]: 'work-order-text-items',
  [TASK_TYPE_ID.SingleSelect]: 'work-order-single-select-items',
}

async function register(
  {taskId, taskTypeId, name, type, size}: TaskPhotoImage,
  url: string,
  auth: RequestAuth,
) {
  const record = {filename: name, mime_type: type, size_bytes: size, url}
  const path = `/${TASK_RESOURCES[taskTypeId]}/${taskId}/photos`
  const init = {method: 'POST', body: JSON.stringify([record]), isInBackground: true}
  assertConfirmed(await fetchAndValidate(path, auth, init))
  return true
}
