import * as ImagePicker from 'expo-image-picker'

import {addToRoll, removeFromRoll} from './cameraRoll.web'
import {openCamera} from './cameraStream'
import {DEFAULT_QUALITY, toDevicePhoto} from './devicePhoto'
import {openPageDialog} from './pageDialog'
import type {DevicePhoto, Photos} from './photos.types'

async function takeFrame(stream: MediaStream, quality: number): Promise<DevicePhoto | undefined> {
  const video = document.createElement('video')
  video.playsInline = true
  video.muted = true
  video.srcObject = stream
  try {
    await video.play()
    const {answer} = openPageDialog({
      title: 'Camera',
      content: video,
      choices: [{text: 'Cancel', style: 'cancel'}, {text: 'Take Photo'}],
    })
    if ((await answer) === 0) return undefined

    const canvas = document.createElement('canvas')
    const {videoWidth: width, videoHeight: height} = video
    Object.assign(canvas, {width, height})
    canvas.getContext('2d')?.drawImage(video, 0, 0)
    const mime = 'image/jpeg'
    const picture = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, mime, quality))
    if (!picture) throw new Error('The camera gave no picture')
    const now = Date.now()
    return {
      path: URL.createObjectURL(picture),
      filename: `photo-${now}.jpg`,
      mime,
      size: picture.size,
      width,
      height,
      modificationDate: String(now),
    }
  } finally {
    stream.getTracks().forEach(track => track.stop())
  }
}

async function chooseCameraFile() {
  const {assets} = await ImagePicker.launchCameraAsync()
  return assets?.map(toDevicePhoto)[0]
}

export const photos: Photos = {
  async takePhoto({quality = DEFAULT_QUALITY} = {}) {
    const stream = await openCamera()
    const photo = await (stream ? takeFrame(stream, quality) : chooseCameraFile())
    if (photo) addToRoll(photo)
    return photo
  },
  async choosePhotos({limit = Infinity} = {}) {
    const {assets} = await ImagePicker.launchImageLibraryAsync({allowsMultipleSelection: limit !== 1})
    const chosen = assets?.slice(0, limit).map(toDevicePhoto) ?? []
    chosen.forEach(addToRoll)
    return chosen
  },
  getLostPhotos: async () => [],
  // Does nothing, because a browser makes no copies of photos.
  async clearTemporary() {},
  release: removeFromRoll,
}
