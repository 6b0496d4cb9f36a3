import type {LocalPhoto} from '@/api-types/uploads'
import {readOrFail, STORAGE_KEYS, writeOrFail} from '@/config/deviceStore'
import {fileStore} from '@/platform/fileStore'
import {logError} from '@/platform/logError'
import {photos} from '@/platform/photos'
import {takeTurns} from '@/platform/takeTurns'

/**
 * The photos that wait on this device, of all who use it: a list, and beside it a copy of each file under the photo's id.
 * Both outlive the app. Everything here rejects when the device can't do it.
 */

/** Without the path of its file: phones move an app's files when it is updated. */
type StoredPhoto = Omit<LocalPhoto, 'uri' | 'path'>

/** A full device may not be able to take them off its list at once. The next change does. */
const removed = new Set<string>()

async function readList(): Promise<StoredPhoto[]> {
  const text = await readOrFail(STORAGE_KEYS.WORK_ORDER_PHOTOS)
  const list: StoredPhoto[] = text ? JSON.parse(text) : []
  return list.filter(({id}) => !removed.has(id))
}

const inTurn = takeTurns(1)

/** One change at a time: of two uploads that end together, both must leave the list. */
const changeList = (change: (photos: StoredPhoto[]) => StoredPhoto[]) =>
  inTurn(async () => writeOrFail(STORAGE_KEYS.WORK_ORDER_PHOTOS, JSON.stringify(change(await readList()))))

/** Finds the file of a photo. One that can't be read now must not hold up the others: it is looked for again later. */
async function locate(photo: StoredPhoto): Promise<LocalPhoto> {
  const find = fileStore.findFile(photo.id)
  const uri = (await find.catch(error => logError('Waiting photo', {error}))) ?? ''
  return {...photo, uri, path: uri}
}

/** Photos that the device has no room to copy. They stay where they were taken or chosen, and last while the app runs. */
let unkept: LocalPhoto[] = []

export function holdUnkept(photo: LocalPhoto) {
  unkept = [photo, ...unkept]
  return photo
}

/** While the device copies photos, their user may sign out and in again, and wants to go on with all of them. */
let copied: Promise<unknown> = Promise.resolve()

/** What this user still has to send, newest first. */
export async function getLocalPhotos(userId: number) {
  await copied
  const isOwn = (photo: StoredPhoto) => photo.userId === userId
  const kept = (await readList()).filter(isOwn)
  return [...unkept.filter(isOwn), ...(await Promise.all(kept.map(locate)))]
}

export const createPhotoId = () => `${Date.now()}-${Math.random().toString(36).slice(2)}`

/** Yields the photo as it now lies in the app's own files: those of camera and library don't last. */
export function addLocalPhoto<Photo extends LocalPhoto>(image: Photo) {
  const copy = copyPhoto(image)
  copied = Promise.allSettled([copied, copy]).then(() => {})
  return copy
}

async function copyPhoto<Photo extends LocalPhoto>(image: Photo): Promise<Photo> {
  // Nobody reads the metadata, and they are long.
  const {uri, path: _path, photo_metadata: _metadata, ...photo} = image
  try {
    const copy = await fileStore.keepFile(uri, photo.id)
    await changeList(list => [photo, ...list])
    photos.release(uri)
    return {...image, photo_metadata: undefined, uri: copy, path: copy}
  } catch (error) {
    // On a full device a part of the file may be there. Nobody would ever look for it.
    await removeFile(photo.id)
    throw error
  }
}

export const rememberStoredUrl = (id: string, storedUrl: string) =>
  changeList(list => list.map(photo => (photo.id === id ? {...photo, storedUrl} : photo)))

export async function removeLocalPhotos(photos: Pick<LocalPhoto, 'id'>[]) {
  for (const {id} of photos) removed.add(id)
  unkept = unkept.filter(({id}) => !removed.has(id))
  // First, for they make room for the list. Without its file, no later run can send a photo that was discarded.
  for (const {id} of photos) await removeFile(id)
  await changeList(list => list)
}

const removeFile = (id: string) =>
  fileStore
    .removeFile(id)
    .catch(error => logError('Error Removing Photo from App Document Directory', {error}))
