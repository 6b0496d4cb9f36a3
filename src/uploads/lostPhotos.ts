import type {PhotoPlace} from '@/api-types/uploads'
import {getItem, removeItem, setItem} from '@/config/deviceStore'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {photos} from '@/platform/photos'

import {addLocalPhoto, createPhotoId} from './localPhotos'
import {workOrdersCameraMap} from './photoFiles'

/**
 * Android may close the app while the camera is open. The device remembers what the photo is for, so that the next start
 * of the app can still give it to its work order or task.
 */

const STORAGE_KEY = 'PHOTO_PLACE'

type Opened = PhotoPlace & {userId: number; openedAt: number}

/** Opens the camera or the library. If Android closes the app meanwhile, the next start finds the photo. */
export async function withPhotoRecovery<Result>(place: PhotoPlace, open: () => Promise<Result>) {
  const opened = {...place, userId: KernelAuthentication.getUserId(), openedAt: Date.now()}
  await setItem(STORAGE_KEY, JSON.stringify(opened))
  try {
    return await open()
  } finally {
    await removeItem(STORAGE_KEY)
  }
}

async function recover() {
  const text = await getItem(STORAGE_KEY)
  if (text) {
    const {openedAt, ...place}: Opened = JSON.parse(text)
    for (const photo of await photos.getLostPhotos(openedAt))
      await addLocalPhoto({...workOrdersCameraMap(photo), ...place, id: createPhotoId()})
    await removeItem(STORAGE_KEY)
  }
  await photos.clearTemporary()
}

let recovery: Promise<void> | undefined

/**
 * Adds the photos that were taken while Android closed the app to those that wait on this device. Then empties the
 * picker's folder. This runs only once after each start: later, the folder holds photos that are still needed.
 */
export const recoverLostPhotos = () => (recovery ??= recover())

/** Resolves when camera and library may open: until then, their folder may be emptied. */
export const waitForRecovery = () => recovery?.catch(() => {})
