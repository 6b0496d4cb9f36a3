import {photos} from '@/platform/photos'
import {clearTemporaryPhotos} from '@/platform/temporaryPhotos'

import {addLocalPhoto, createPhotoId} from './localPhotos'
import {workOrdersCameraMap} from './photoFiles'
import {forgetPlace, holdPickers, readPlace} from './photoPlace'

async function recover() {
  const opened = await readPlace()
  if (opened) {
    const {openedAt, ...place} = opened
    for (const photo of await photos.getLostPhotos(openedAt))
      await addLocalPhoto({...workOrdersCameraMap(photo), ...place, id: createPhotoId()})
    await forgetPlace()
  }
  await clearTemporaryPhotos()
}

let recovery: Promise<void> | undefined

/**
 * Android may have closed the app while the camera was open. This adds the photos taken then to those that wait
 * on this device, and empties the picker's folder. It runs only once after each start: later, the folder holds
 * photos that are still needed.
 */
export const recoverLostPhotos = () => (recovery ??= holdPickers(recover()))
