import {ImageManipulator, SaveFormat} from 'expo-image-manipulator'

import {DEFAULT_QUALITY} from './devicePhoto'
import {limitConcurrency} from './limitConcurrency'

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

const inTurn = limitConcurrency(1)

/** Copies a photo as a JPEG. Only one photo at a time, because a large one needs 200 MB of memory while it is drawn. */
export const copyAsJpeg = (uri: string) => inTurn(() => saveAsJpeg(uri))
