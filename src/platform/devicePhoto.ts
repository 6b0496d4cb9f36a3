import type {ImagePickerAsset} from 'expo-image-picker'

import type {DevicePhoto} from './photos.types'

/** Small enough for a bad connection, fine enough to read a serial plate. */
export const DEFAULT_QUALITY = 0.7

export const toDevicePhoto = ({
  uri,
  fileName,
  mimeType = 'image/jpeg',
  fileSize,
  width,
  height,
  exif,
  file,
}: ImagePickerAsset): DevicePhoto => ({
  path: uri,
  filename: fileName ?? undefined,
  mime: mimeType,
  size: fileSize,
  width,
  height,
  exif: exif ?? undefined,
  modificationDate: file && String(file.lastModified),
})
