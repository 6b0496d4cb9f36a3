import type {PhotoPlace} from '@/api-types/uploads'
import {useOneAtATime} from '@/components/useOneAtATime'
import {logError} from '@/platform/logError'
import {PermissionRefused} from '@/platform/PermissionRefused'
import {photos} from '@/platform/photos'
import type {DevicePhoto, PhotoOptions} from '@/platform/photos.types'
import {useAppDispatch} from '@/store/hooks'
import {toggleIsFetchingByKey} from '@/store/loading'
import {displayToast} from '@/store/toast'

import {waitForRecovery, withPhotoRecovery} from './lostPhotos'

type Options = PhotoOptions & {
  /** How many photos may be chosen at once. */
  limit?: number
  /**
   * The work order or task that the photos are for. They are then kept if Android closes the app while the camera is
   * open. Forms leave it out, because a form is lost when the app closes.
   */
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
 * Returns a function that opens the camera or the library, and resolves with the photos. It resolves with an empty
 * list if the user has closed the camera or library, and after a failure, which it shows to the user. `logAs`
 * names failures in the log.
 */
export function usePhotoPicker(logAs = LOG_AS) {
  const dispatch = useAppDispatch()
  const {run} = useOneAtATime()

  async function pick(source: keyof typeof SOURCES, {place, ...options}: Options): Promise<DevicePhoto[]> {
    const {open, broken} = SOURCES[source]
    // After the library has closed, a phone needs seconds to prepare many photos. Until then, the user must not save the
    // form without them.
    const setBusy = (isFetching: boolean) =>
      source === 'library' && dispatch(toggleIsFetchingByKey({key: 'photos', isFetching}))
    setBusy(true)
    try {
      await waitForRecovery()
      const picked = await (place ? withPhotoRecovery(place, () => open(options)) : open(options))
      return picked.filter(photo => photo !== undefined)
    } catch (error) {
      logError(logAs[source], {error})
      dispatch(displayToast(error instanceof PermissionRefused ? CAMERA_REFUSED : broken, 'error'))
      return []
    } finally {
      setBusy(false)
    }
  }
  return async (source: keyof typeof SOURCES, options: Options = {}) =>
    (await run(() => pick(source, options))) ?? []
}
