import type {SaveToLibrary} from './photoLibrary.types'

/** A page has no library to write to: the photo goes where the browser keeps what it saves. */
export const saveToLibrary: SaveToLibrary = async (uri, name) => {
  const link = document.createElement('a')
  link.href = uri
  link.download = name
  link.click()
}
