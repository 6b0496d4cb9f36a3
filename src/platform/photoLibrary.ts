import {Asset, requestPermissionsAsync} from 'expo-media-library'

import {PermissionRefused} from './PermissionRefused'
import type {SaveToLibrary} from './photoLibrary.types'

export const saveToLibrary: SaveToLibrary = async uri => {
  const {granted} = await requestPermissionsAsync(true, ['photo'])
  if (!granted) throw new PermissionRefused('photos')
  await Asset.create(uri)
}
