import type {SaveToLibrary} from './photoLibrary.types'

/** Downloads the photo, because a web page can't write to a photo library. */
export const saveToLibrary: SaveToLibrary = async (uri, name) => {
  const link = document.createElement('a')
  link.href = uri
  link.download = name
  link.click()
}
