import type {DevicePhoto} from '@/platform/photos.types'

import {type PhotoSource, tellOfNoRoom} from '../tellOfNoRoom'

/** Photos for a task that the device has no room for are left out. */
export function tellOfPhotosNotKept(picked: DevicePhoto[], kept: number, source: PhotoSource) {
  const remainder = kept > 0 ? ` ${kept} of ${picked.length} photos added.` : ''
  const text = `Too many images are uploading. Try again later.${remainder}`
  return tellOfNoRoom('Uploading Error', text, source, picked[0])
}
