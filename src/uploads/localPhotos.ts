import type {LocalPhoto} from '@/api-types/uploads'
import {readOrFail, STORAGE_KEYS, writeOrFail} from '@/config/deviceStore'
import {fileStore} from '@/platform/fileStore'
import {limitConcurrency} from '@/platform/limitConcurrency'
import {logError} from '@/platform/logError'
import {photos} from '@/platform/photos'

/**
 * The photos of all users that wait on this device for their upload: a list, and a copy of each file, named after the
 * photo's id. Both survive a restart of the app. These functions reject if the device can't read or write.
 */

/** A photo in the saved list. It has no path, because phones move an app's files when the app is updated. */
type StoredPhoto = Omit<LocalPhoto, 'uri' | 'path'>

/** The ids of removed photos. If a full device can't save the shorter list, the next change tries it again. */
const removed = new Set<string>()
/** Whether a photo was uploaded completely, or discarded. */
export const isRemoved = ({id}: LocalPhoto) => removed.has(id)

function parse(text: string): StoredPhoto[] {
  try {
    return JSON.parse(text).filter(Boolean)
  } catch (error) {
    // Without its list, no photo in it can be sent. But the user must be able to add others.
    logError('Stored photos', {error})
    return []
  }
}

async function readList() {
  const list = parse((await readOrFail(STORAGE_KEYS.WORK_ORDER_PHOTOS)) || '[]')
  return list.filter(({id}) => !removed.has(id))
}

const inTurn = limitConcurrency(1)

/** Changes the saved list. Only one change runs at a time: otherwise, one could undo another. */
const changeList = (change: (photos: StoredPhoto[]) => StoredPhoto[]) =>
  inTurn(async () => writeOrFail(STORAGE_KEYS.WORK_ORDER_PHOTOS, JSON.stringify(change(await readList()))))

/**
 * Gives this user the photos that an earlier version of the app has left. That version stored photos without an id and a
 * user, and named their files after the photos. One after the other, so that the device needs room for one copy only.
 */
const migrateOldPhotos = (userId: number) =>
  inTurn(async () => {
    const list = await readList()
    const isOld = ({id}: StoredPhoto) => !id
    for (const photo of list.filter(isOld)) {
      const {filename} = photo
      const id = createPhotoId()
      try {
        const uri = await fileStore.findFile(filename)
        if (uri) await fileStore.keepFile(uri, id)
        Object.assign(photo, {id, userId, uri: undefined, path: undefined, photo_metadata: undefined})
        await writeOrFail(STORAGE_KEYS.WORK_ORDER_PHOTOS, JSON.stringify(list))
      } catch (error) {
        await removeFile(id)
        throw error
      }
      const isShared = list.some(other => isOld(other) && other.filename === filename)
      if (!isShared) await removeFile(filename)
    }
  })

/** Finds the file of a photo. One that can't be read now must not hold up the others: it is looked for again later. */
async function locate(photo: StoredPhoto): Promise<LocalPhoto> {
  const find = fileStore.findFile(photo.id)
  const uri = (await find.catch(error => logError('Waiting photo', {error}))) ?? ''
  return {...photo, uri, path: uri}
}

/**
 * Photos that the device has no room to copy. They stay where the camera or the library has put them, and the app
 * forgets them when it ends.
 */
let unkept: LocalPhoto[] = []

export function holdUnkept(photo: LocalPhoto) {
  unkept = [photo, ...unkept]
  return photo
}

/** Resolves when all photos are copied. A user may sign out and in again during that time, and must find all photos. */
let copied: Promise<unknown> = Promise.resolve()

/** Returns the photos that this user still has to upload, newest first. */
export async function getLocalPhotos(userId: number) {
  await copied
  await migrateOldPhotos(userId).catch(error => logError('Photos of an earlier version', {error}))
  const isOwn = (photo: StoredPhoto) => photo.userId === userId
  const kept = (await readList()).filter(isOwn)
  return [...unkept.filter(isOwn), ...(await Promise.all(kept.map(locate)))]
}

export const createPhotoId = () => `${Date.now()}-${Math.random().toString(36).slice(2)}`

/** Copies a photo to the app's own files: camera and library don't keep theirs. Resolves with the copy. */
export function addLocalPhoto<Photo extends LocalPhoto>(image: Photo) {
  const copy = copyPhoto(image)
  copied = Promise.allSettled([copied, copy]).then(() => {})
  return copy
}

async function copyPhoto<Photo extends LocalPhoto>(image: Photo): Promise<Photo> {
  // The metadata are long, and nothing reads them.
  const {uri, path: _path, photo_metadata: _metadata, ...photo} = image
  try {
    const copy = await fileStore.keepFile(uri, photo.id)
    await changeList(list => [photo, ...list])
    photos.release(uri)
    return {...image, photo_metadata: undefined, uri: copy, path: copy}
  } catch (error) {
    // On a full device, a part of the file may have been written. Nothing else would ever delete it.
    await removeFile(photo.id)
    throw error
  }
}

/** The addresses of stored photos, by id. Don't store a photo twice: its work order could show it twice. */
const storedUrls = new Map<string, string>()
export const findStoredUrl = ({id, storedUrl}: LocalPhoto) => storedUrls.get(id) ?? storedUrl

export function rememberStoredUrl(id: string, storedUrl: string) {
  storedUrls.set(id, storedUrl)
  return changeList(list => list.map(photo => (photo.id === id ? {...photo, storedUrl} : photo)))
}

export async function removeLocalPhotos(photos: Pick<LocalPhoto, 'id'>[]) {
  for (const {id} of photos) removed.add(id)
  unkept = unkept.filter(({id}) => !removed.has(id))
  // Delete the files first: this makes room for the list. And if the list can't be saved, a discarded photo can't be
  // sent after the next start, because it has no file.
  for (const {id} of photos) await removeFile(id)
  await changeList(list => list)
}

const removeFile = (id: string) =>
  fileStore
    .removeFile(id)
    .catch(error => logError('Error Removing Photo from App Document Directory', {error}))
