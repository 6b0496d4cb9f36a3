import {ImageManipulator, SaveFormat} from 'expo-image-manipulator'

import {DEFAULT_QUALITY} from './devicePhoto'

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
export function copyAsJpeg(uri: string) {
  const copy = lastCopy.then(() => saveAsJpeg(uri))
  lastCopy = copy.catch(() => {})
  return copy
}
