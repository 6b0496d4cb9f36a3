import {dialogs} from '@/platform/dialogs'
import {logError} from '@/platform/logError'
import {saveToLibrary} from '@/platform/photoLibrary'
import type {DevicePhoto} from '@/platform/photos.types'

const TITLE = 'Uploading Error'
const TEXT = 'Too many images are uploading. Try again later.'

/** The device has no room for these photos. One from the camera exists nowhere else: the user can save it. */
export async function tellOfPhotosNotKept(picked: DevicePhoto[], kept: number, source: 'camera' | 'library') {
  const ok = {text: 'OK', style: 'cancel'} as const
  if (source === 'library') {
    const remainder = kept > 0 ? ` Only the first ${kept} of ${picked.length} were added.` : ''
    await dialogs.ask(TITLE, TEXT + remainder, [ok])
    return
  }
  const [{path, filename = 'photo.jpg'}] = picked
  let text = TEXT
  while ((await dialogs.ask(TITLE, text, [ok, {text: 'Save Image'}])) === 1) {
    try {
      return await saveToLibrary(path, filename)
    } catch (error) {
      logError('Save Image', {error})
      text = "The photo could not be saved. Ambrel needs your permission for it, in your device's settings."
    }
  }
}
