import {File} from 'expo-file-system'
import {ImageManipulator, SaveFormat} from 'expo-image-manipulator'
import {Asset} from 'expo-media-library'

import {DEFAULT_QUALITY} from './devicePhoto'
import {SHOWN_TYPES} from './photoTypes'
import {UnreadablePhoto} from './UnreadablePhoto'

async function saveAsJpeg(uri: string) {
  const source = ImageManipulator.manipulate(uri)
  try {
    const picture = await source.renderAsync()
    const saved = picture.saveAsync({format: SaveFormat.JPEG, compress: DEFAULT_QUALITY})
    return await saved.finally(() => picture.release())
  } finally {
    source.release()
  }
}

let lastCopy: Promise<unknown> = Promise.resolve()

/** One photo at a time: the largest take 200 MB each while they are drawn. */
function copyAsJpeg(uri: string) {
  const copy = lastCopy.then(() => saveAsJpeg(uri))
  lastCopy = copy.catch(() => {})
  return copy
}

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
