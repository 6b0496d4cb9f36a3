import {Directory, File, Paths} from 'expo-file-system'
import * as ImagePicker from 'expo-image-picker'

import {copyAsJpeg} from './copyAsJpeg'
import {DEFAULT_QUALITY, toDevicePhoto} from './devicePhoto'
import {PermissionRefused} from './PermissionRefused'
import type {DevicePhoto, Photos} from './photos.types'
import {nameAsJpeg} from './photoTypes'

/** Android's picker makes a JPEG of what browsers don't show, and calls it what it was. */
function toPickedPhoto(asset: ImagePicker.ImagePickerAsset): DevicePhoto {
  const photo = toDevicePhoto(asset)
  if (photo.mime === 'image/jpeg' || !photo.path.endsWith('.jpeg')) return photo
  return {...photo, mime: 'image/jpeg', filename: photo.filename && nameAsJpeg(photo.filename)}
}

/**
 * What the camera has written for a run of the app that ended meanwhile. Android hands its answer to the next run before
 * that one can hear it, and only the file is left.
 */
async function findWritten(openedAt: number): Promise<DevicePhoto[]> {
  const folder = new Directory(Paths.cache, 'ImagePicker')
  const timeOf = (file: File) => file.modificationTime ?? 0
  const [taken] = (folder.exists ? folder.list() : [])
    .filter(entry => entry instanceof File)
    // Of a camera that was closed an empty one stays.
    .filter(file => file.size > 0 && timeOf(file) >= openedAt)
    // When the app ended as it made its own copy, that lies there too, perhaps half of it.
    .sort((one, other) => timeOf(one) - timeOf(other))
  if (!taken) return []
  const {uri, width, height} = await copyAsJpeg(taken.uri)
  return [{path: uri, mime: 'image/jpeg', size: new File(uri).size, width, height}]
}

export const photos: Photos = {
  async takePhoto({quality = DEFAULT_QUALITY} = {}) {
    const {granted} = await ImagePicker.requestCameraPermissionsAsync()
    if (!granted) throw new PermissionRefused('camera')
    const {assets} = await ImagePicker.launchCameraAsync({quality, exif: true})
    return assets?.map(toPickedPhoto)[0]
  },
  // Phones show their library in a window of their own: the app sees only what was picked, and needs no permission.
  async choosePhotos({quality = DEFAULT_QUALITY, limit = 0} = {}) {
    const {assets} = await ImagePicker.launchImageLibraryAsync({
      allowsMultipleSelection: limit !== 1,
      selectionLimit: limit,
      orderedSelection: true,
      quality,
      exif: true,
      // An iPhone's own format is for iPhones: browsers don't show it, and it would come in full size.
      preferredAssetRepresentationMode: ImagePicker.UIImagePickerPreferredAssetRepresentationMode.Compatible,
    })
    return assets?.map(toPickedPhoto) ?? []
  },
  async getLostPhotos(openedAt) {
    const result = await ImagePicker.getPendingResultAsync()
    return (result && 'assets' in result && result.assets?.map(toPickedPhoto)) || findWritten(openedAt)
  },
  // The next start empties the picker's folder.
  release() {},
}
