import {useOneAtATime} from '@/components/useOneAtATime'
import {logError} from '@/platform/logError'
import {PermissionRefused} from '@/platform/PermissionRefused'
import {photos} from '@/platform/photos'
import type {DevicePhoto, PhotoOptions} from '@/platform/photos.types'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'

import {pickersMayOpen, type PhotoPlace, takeFor} from './photoPlace'

type Options = PhotoOptions & {
  /** How many photos may be chosen at once. */
  limit?: number
  /** What waits for the photos, also when the device ends the app meanwhile. A form ends with the app. */
  place?: PhotoPlace
}

const SOURCES = {
  camera: {
    open: async (options?: Options) => [await photos.takePhoto(options)],
    broken: 'The camera could not take a photo. Please try again.',
  },
  library: {
    open: (options?: Options) => photos.choosePhotos(options),
    broken: 'The photos could not be added. Please try again.',
  },
} satisfies Record<
  string,
  {open: (options?: Options) => Promise<(DevicePhoto | undefined)[]>; [text: string]: unknown}
>

const CAMERA_REFUSED = "Ambrel is not allowed to use the camera. You can allow it in your device's settings."

const LOG_AS = {camera: 'Add Image Open Camera Error', library: 'Add Image Open Picker Error'}

/**
 * Opens the camera or the library, and yields what was taken or chosen there. Yields nothing when the user closed it,
 * and after a failure, of which the user has been told. `logAs` names a failure in the log.
 */
export function usePhotoPicker(logAs = LOG_AS) {
  const dispatch = useAppDispatch()
  const {run} = useOneAtATime()

  async function pick(source: keyof typeof SOURCES, {place, ...options}: Options): Promise<DevicePhoto[]> {
    const {open, broken} = SOURCES[source]
    try {
      await pickersMayOpen()
      const picked = await (place ? takeFor(place, () => open(options)) : open(options))
      return picked.filter(photo => photo !== undefined)
    } catch (error) {
      logError(logAs[source], {error})
      dispatch(displayToast(error instanceof PermissionRefused ? CAMERA_REFUSED : broken, 'error'))
      return []
    }
  }
  return async (source: keyof typeof SOURCES, options: Options = {}) =>
    (await run(() => pick(source, options))) ?? []
}
