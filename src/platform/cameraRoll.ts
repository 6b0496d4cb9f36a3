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
  // If a photo has no name, make one from its id, because the app tells photos apart by their names.
  const name = filename || `${id.replace(/\W+/g, '-')}.jpg`
  const ending = name.slice(name.lastIndexOf('.') + 1).toLowerCase()
  // All photos of an iPhone are sent as copies, and these are JPEGs.
  const type = id.startsWith('ph:') ? undefined : SHOWN_TYPES[ending]
  return {
    node: {
      image: {uri: id, filename: type ? name : nameAsJpeg(name), width: width ?? 0, height: height ?? 0},
      timestamp: creationTime ?? modificationTime ?? 0,
      type: type ?? 'image/jpeg',
    },
  }
}

async function isAllowed() {
  // Don't request a permission that is there: if the user has allowed only some photos, Android asks again which ones.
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
