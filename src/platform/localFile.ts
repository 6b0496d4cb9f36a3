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
 * The file at an address of this device. The photos of its roll have addresses of their own: an iPhone fetches the file
 * when somebody needs it, and one that browsers don't show is copied as a JPEG. Rejects with `UnreadablePhoto` for those.
 */
export async function openLocalFile(uri: string) {
  if (!/^(ph|content):/.test(uri)) return new File(uri)
  try {
    return await openInRoll(uri)
  } catch (error) {
    throw new UnreadablePhoto(uri, error)
  }
}
