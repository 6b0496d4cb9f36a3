import type {DevicePhoto} from '@/platform/photos.types'

import {type PhotoSource, tellOfNoRoom} from '../tellOfNoRoom'

/** Tells the user that photos for a task were left out, because the device has no room for them. */
export function tellOfPhotosNotKept(picked: DevicePhoto[], kept: number, source: PhotoSource) {
  const remainder = kept > 0 ? ` ${kept} of ${picked.length} photos added.` : ''
  const text = `Too many images are uploading. Try again later.${remainder}`
  return tellOfNoRoom('Uploading Error', text, source, picked[0])
}
