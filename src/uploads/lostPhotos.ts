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
 * Puts what was taken as the last run ended among the photos that wait on this device, and empties the picker's folder.
 * Once in each run: later, it holds photos that somebody still needs.
 */
export const recoverLostPhotos = () => (recovery ??= holdPickers(recover()))
