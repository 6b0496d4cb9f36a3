import {readOrFail, STORAGE_KEYS, writeOrFail} from '@/config/deviceStore'
import {fileStore} from '@/platform/fileStore'
import {logError} from '@/platform/logError'

import type {TaskPhotoImage} from './taskPhotos'

/**
 * The photos of tasks that wait on this device, of all who use it: a list, and beside it a copy of each file under the
 * photo's id. Both outlive the app. Everything here rejects when the device can't do it.
 */

/** Without its address: phones move an app's files when it is updated. */
type StoredPhoto = Omit<TaskPhotoImage, 'uri' | 'path'>

async function readList(): Promise<StoredPhoto[]> {
  const text = await readOrFail(STORAGE_KEYS.WORK_ORDER_PHOTOS)
  return text ? JSON.parse(text) : []
}

let lastChange: Promise<unknown> = Promise.resolve()

/** One change at a time: of two uploads that end together, both must leave the list. */
function changeList(change: (photos: StoredPhoto[]) => StoredPhoto[]) {
  const run = async () =>
    writeOrFail(STORAGE_KEYS.WORK_ORDER_PHOTOS, JSON.stringify(change(await readList())))
  const written = lastChange.then(run, run)
  lastChange = written
  return written
}

async function locate(photo: StoredPhoto): Promise<TaskPhotoImage> {
  const uri = (await fileStore.findFile(photo.id)) ?? ''
  return {...photo, uri, path: uri}
}

/** What this user still has to send, newest first. */
export async function getLocalPhotos(userId: number) {
  const photos = await readList()
  return Promise.all(photos.filter(photo => photo.userId === userId).map(locate))
}

export async function findLocalPhoto(id: string) {
  const photo = (await readList()).find(one => one.id === id)
  return photo && locate(photo)
}

/** Yields the photo as it now lies in the app's own files: those of camera and library don't last. */
export async function addLocalWorkOrderPhoto(image: TaskPhotoImage): Promise<TaskPhotoImage> {
  // Nobody reads the metadata, and they are long.
  const {uri, path: _path, photo_metadata: _metadata, ...photo} = image
  const copy = await fileStore.keepFile(uri, photo.id)
  await changeList(photos => [photo, ...photos])
  return {...photo, uri: copy, path: copy}
}

export const rememberStoredUrl = (id: string, storedUrl: string) =>
  changeList(photos => photos.map(photo => (photo.id === id ? {...photo, storedUrl} : photo)))

/** The file goes first: while the list names it, a next start can try again. */
export async function removeLocalWorkOrderPhoto({id}: TaskPhotoImage) {
  await fileStore.removeFile(id)
  await changeList(photos => photos.filter(photo => photo.id !== id))
}

/** Forgets all that this user still has to send. */
export async function removeLocalWorkOrderPhotos(userId: number) {
  const removed: StoredPhoto[] = []
  await changeList(photos => {
    removed.push(...photos.filter(photo => photo.userId === userId))
    return photos.filter(photo => photo.userId !== userId)
  })
  for (const {id} of removed)
    await fileStore
      .removeFile(id)
      .catch(error => logError('Error Removing Photo from App Document Directory', {error}))
}
