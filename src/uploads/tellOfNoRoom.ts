import {dialogs} from '@/platform/dialogs'
import {logError} from '@/platform/logError'
import {saveToLibrary} from '@/platform/photoLibrary'
import type {DevicePhoto} from '@/platform/photos.types'

export type PhotoSource = 'camera' | 'library'

/**
 * Tells the user that the device has no room for photos. A photo from the camera exists nowhere else, so the user
 * can save it to the library.
 */
export async function tellOfNoRoom(
  title: string,
  text: string,
  source: PhotoSource,
  {path, filename = 'photo.jpg'}: Pick<DevicePhoto, 'path' | 'filename'>,
) {
  const ok = {text: 'OK', style: 'cancel'} as const
  const choices = source === 'camera' ? [ok, {text: 'Save Image'}] : [ok]
  while ((await dialogs.ask(title, text, choices)) === 1) {
    try {
      return await saveToLibrary(path, filename)
    } catch (error) {
      logError('Save Image', {error})
      text =
        'The photo could not be saved. Make room on this device, or allow Ambrel to add photos in its settings.'
    }
  }
}
