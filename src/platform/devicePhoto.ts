import type {ImagePickerAsset} from 'expo-image-picker'

import type {DevicePhoto} from './photos.types'

/** The default quality of photos: small enough for a bad connection, but good enough to read a serial plate. */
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
