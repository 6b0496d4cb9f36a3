import {
  AssetField,
  type AssetMetadata,
  getPermissionsAsync,
  MediaType,
  Query,
  requestPermissionsAsync,
} from 'expo-media-library'

import type {CameraRoll, CameraRollEntry} from './cameraRoll.types'
import {PermissionRefused} from './PermissionRefused'
import {nameAsJpeg, SHOWN_TYPES} from './photoTypes'

function toEntry({
  id,
  filename,
  width,
  height,
  creationTime,
  modificationTime,
}: AssetMetadata): CameraRollEntry {
  // A photo without a name gets one from its id: names tell photos apart.
  const name = filename || `${id.replace(/\W+/g, '-')}.jpg`
  const type = SHOWN_TYPES[name.slice(name.lastIndexOf('.') + 1).toLowerCase()]
  return {
    node: {
      image: {uri: id, filename: type ? name : nameAsJpeg(name), width: width ?? 0, height: height ?? 0},
      timestamp: creationTime ?? modificationTime ?? 0,
      type: type ?? 'image/jpeg',
    },
  }
}

async function isAllowed() {
  // Whoever lets an app see some photos only is asked by Android which ones, at every request.
  const {granted} = await getPermissionsAsync(false, ['photo'])
  return granted || (await requestPermissionsAsync(false, ['photo'])).granted
}

export const cameraRoll: CameraRoll = {
  async getPhotos(count) {
    if (!(await isAllowed())) throw new PermissionRefused('photos')
    const found = await new Query()
      .eq(AssetField.MEDIA_TYPE, MediaType.IMAGE)
      .orderBy({key: AssetField.CREATION_TIME, ascending: false})
      .limit(count + 1)
      .exeForMetadata()
    return {entries: found.slice(0, count).map(toEntry), hasNextPage: found.length > count}
  },
}
