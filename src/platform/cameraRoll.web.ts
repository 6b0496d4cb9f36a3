import type {CameraRoll, CameraRollEntry} from './cameraRoll.types'
import type {DevicePhoto} from './photos.types'

/**
 * A web page can't see the photos of its device. Here the camera roll contains the photos that the user has taken or
 * chosen since the page was opened.
 */
let entries: CameraRollEntry[] = []

export function addToRoll({path, filename = '', width, height, mime, modificationDate}: DevicePhoto) {
  const image = {uri: path, filename, width, height}
  entries = [{node: {image, timestamp: Number(modificationDate), type: mime}}, ...entries]
}

/** Removes a photo from the camera roll. Otherwise the browser would keep its file until the page is closed. */
export function removeFromRoll(uri: string) {
  entries = entries.filter(({node}) => node.image.uri !== uri)
  URL.revokeObjectURL(uri)
}

export const cameraRoll: CameraRoll = {
  getPhotos: async count => ({entries: entries.slice(0, count), hasNextPage: entries.length > count}),
}
