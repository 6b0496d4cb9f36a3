import type {LocalPhoto} from '@/api-types/uploads'
import {dialogs} from '@/platform/dialogs'
import {logError} from '@/platform/logError'
import {saveToLibrary} from '@/platform/photoLibrary'

import {isOfTask} from './uploadRules'

export type PhotoSource = 'camera' | 'library'

/**
 * Tells the user that the device has no room for photos, or only for some: `copied` is their number. A photo from the
 * camera exists nowhere else, so the user can save it to the library.
 */
export async function showStorageFullDialog(images: LocalPhoto[], copied: number, source: PhotoSource) {
  const [image] = images
  const title = isOfTask(image) ? 'Uploading Error' : 'No Room on This Device'
  const remainder = copied > 0 ? ` ${copied} of ${images.length} photos added.` : ''
  let text = isOfTask(image)
    ? `Too many images are uploading. Try again later.${remainder}`
    : 'Your photos could not be kept on this device. Leave Ambrel open until they are uploaded, or they will be lost.'
  const ok = {text: 'OK', style: 'cancel'} as const
  const choices = source === 'camera' ? [ok, {text: 'Save Image'}] : [ok]
  while ((await dialogs.ask(title, text, choices)) === 1) {
    try {
      return await saveToLibrary(image.path, image.filename)
    } catch (error) {
      logError('Save Image', {error})
      text =
        'The photo could not be saved. Make room on this device, or allow Ambrel to add photos in its settings.'
    }
  }
}
