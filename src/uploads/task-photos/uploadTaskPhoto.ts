import {tieToUser} from '@/api/sameUser'
import {TASK_TYPE_ID} from '@/api-types/ids'
import type {LocalPhoto} from '@/api-types/uploads'
import {getFreshToken} from '@/kernel/freshToken'
import {logError} from '@/platform/logError'
import {putFile} from '@/platform/putFile'
import {takeTurns} from '@/platform/takeTurns'

import {findLocalPhoto, rememberStoredUrl, removeLocalPhotos} from '../localPhotos'
import {requestPresignedUrls, VALID_CDN_TYPES} from '../presignedUrls'
import {registerPhoto} from '../registerPhoto'
import {calculateTimeout} from '../work-order-photos/uploadFiles'
import {isOfTask, type TaskPhotoImage} from './taskPhotos'

const inTurn = takeTurns(3)

/** Uploads under way, by photo. They outlive a sign-out. */
const running = new Map<string, Promise<string | undefined>>()

/**
 * Brings a photo that waits on this device to its task, once. Whoever asks for it again meanwhile waits for the same
 * upload. Resolves when the platform can show it, with its address there.
 */
export function uploadTaskPhoto(photo: TaskPhotoImage) {
  const {id} = photo
  const upload = running.get(id) ?? bring(photo).finally(() => running.delete(id))
  running.set(id, upload)
  return upload
}

async function bring(photo: TaskPhotoImage) {
  const url = await inTurn(() => send(photo.id))
  await new Promise(resolve => setTimeout(resolve, calculateTimeout([photo])))
  // Should it stay on the device, the next run finds out that it has arrived.
  await removeLocalPhotos([photo]).catch(error => logError('Uploaded photo stays on the device', {error}))
  return url
}

/** The app may end after any step: the next run goes on from what the device remembers. */
async function send(id: string) {
  const photo = await findLocalPhoto(id)
  if (!photo || !isOfTask(photo)) return // It has arrived meanwhile, or its owner has cleared the queue.

  const assertSameUser = tieToUser(photo.userId)
  assertSameUser()
  const url = photo.storedUrl ?? (await store(photo))
  if (!(await findLocalPhoto(id))) return // Its owner has cleared the queue while it was on its way.
  const auth = {apiJWT: await getFreshToken(), apiToken: ''}
  assertSameUser()
  await registerPhoto(photo, {...toRegistration(photo, url), isRepeated: Boolean(photo.storedUrl)}, auth)
  return url
}

async function store(photo: LocalPhoto) {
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

const toRegistration = ({taskId, taskTypeId, name, type, size}: TaskPhotoImage, url: string) => ({
  path: `/${TASK_RESOURCES[taskTypeId]}/${taskId}/photos`,
  record: {filename: name, mime_type: type, size_bytes: size, url},
  url,
})
