import {File} from 'expo-file-system'
import {Asset} from 'expo-media-library'

import {copyAsJpeg} from './copyAsJpeg'
import {SHOWN_TYPES} from './photoTypes'
import {UnreadablePhoto} from './UnreadablePhoto'

async function openInRoll(uri: string) {
  const file = new File(uri.startsWith('ph://') ? await new Asset(uri).getUri() : uri)
  return Object.values(SHOWN_TYPES).includes(file.type) ? file : new File((await copyAsJpeg(uri)).uri)
}

/**
 * Returns the file at an address of this device. An iPhone first downloads a photo of the camera roll if it is in the
 * cloud. If browsers can't show the type of the photo, this returns a copy as a JPEG. Rejects with `UnreadablePhoto` if
 * a photo of the camera roll can't be read.
 */
export async function openLocalFile(uri: string) {
  if (!/^(ph|content):/.test(uri)) return new File(uri)
  try {
    return await openInRoll(uri)
  } catch (error) {
    throw new UnreadablePhoto(uri, error)
  }
}
