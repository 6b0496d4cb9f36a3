import {Directory, File, Paths} from 'expo-file-system'
import * as ImagePicker from 'expo-image-picker'

import {copyAsJpeg} from './copyAsJpeg'
import {DEFAULT_QUALITY, toDevicePhoto} from './devicePhoto'
import {PermissionRefused} from './PermissionRefused'
import type {DevicePhoto, Photos} from './photos.types'
import {nameAsJpeg} from './photoTypes'

/**
 * Corrects what Android tells of a picked photo: the size is that of the original, not of the smaller copy. If browsers
 * can't show a photo, the copy is a JPEG, but its type and name are still those of the original.
 */
function toPickedPhoto(asset: ImagePicker.ImagePickerAsset): DevicePhoto {
  const photo = {...toDevicePhoto(asset), size: new File(asset.uri).size}
  if (photo.mime === 'image/jpeg' || !photo.path.endsWith('.jpeg')) return photo
  return {...photo, mime: 'image/jpeg', filename: photo.filename && nameAsJpeg(photo.filename)}
}

/**
 * Finds a photo that the camera has taken while Android had ended the app. Android delivers it to the new start of the
 * app before the app can receive it, so only the file is left.
 */
async function findWritten(openedAt: number): Promise<DevicePhoto[]> {
  const folder = new Directory(Paths.cache, 'ImagePicker')
  const timeOf = (file: File) => file.modificationTime ?? 0
  const [taken] = (folder.exists ? folder.list() : [])
    .filter(entry => entry instanceof File)
    // If the user closes the camera without a photo, an empty file stays.
    .filter(file => file.size > 0 && timeOf(file) >= openedAt)
    // Take the oldest file: if the app ended while it copied the photo, there is also a part of that copy.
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
  // Phones show the photo library in a system window. The app sees only the chosen photos and needs no permission.
  async choosePhotos({quality = DEFAULT_QUALITY, limit = 0} = {}) {
    const {assets} = await ImagePicker.launchImageLibraryAsync({
      allowsMultipleSelection: limit !== 1,
      selectionLimit: limit,
      orderedSelection: true,
      quality,
      exif: true,
      // Avoid the iPhone's own photo format: browsers can't show it, and the photos would come in full size.
      preferredAssetRepresentationMode: ImagePicker.UIImagePickerPreferredAssetRepresentationMode.Compatible,
    })
    return assets?.map(toPickedPhoto) ?? []
  },
  async getLostPhotos(openedAt) {
    const result = await ImagePicker.getPendingResultAsync()
    return (result && 'assets' in result && result.assets?.map(toPickedPhoto)) || findWritten(openedAt)
  },
  async clearTemporary() {
    for (const folder of ['ImagePicker', 'ImageManipulator']) {
      const copies = new Directory(Paths.cache, folder)
      if (copies.exists) copies.delete()
    }
  },
  // This does nothing, because the next start of the app empties the picker's folder.
  release() {},
}
