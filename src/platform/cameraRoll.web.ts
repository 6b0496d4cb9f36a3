import type {CameraRoll, CameraRollEntry} from './cameraRoll.types'
import type {DevicePhoto} from './photos.types'

/** A page can't see the photos of its device: here the roll holds what was taken or chosen since it was opened. */
let entries: CameraRollEntry[] = []

export function addToRoll({path, filename = '', width, height, mime, modificationDate}: DevicePhoto) {
  const image = {uri: path, filename, width, height}
  entries = [{node: {image, timestamp: Number(modificationDate), type: mime}}, ...entries]
}

/** Else the browser would hold the file for as long as the page is open. */
export function removeFromRoll(uri: string) {
  entries = entries.filter(({node}) => node.image.uri !== uri)
  URL.revokeObjectURL(uri)
}

export const cameraRoll: CameraRoll = {
  getPhotos: async count => ({entries: entries.slice(0, count), hasNextPage: entries.length > count}),
}
