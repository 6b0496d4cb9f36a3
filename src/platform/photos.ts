import * as ImagePicker from 'expo-image-picker'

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
  async getLostPhotos() {
    const result = await ImagePicker.getPendingResultAsync()
    return (result && 'assets' in result && result.assets?.map(toPickedPhoto)) || []
  },
  // The next start empties the picker's folder.
  release() {},
}
