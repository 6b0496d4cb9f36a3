import type {ImagePickerResult} from 'expo-image-picker'
import type {AssetMetadata} from 'expo-media-library'
import {randomUUID} from 'node:crypto'
import {mkdirSync, writeFileSync} from 'node:fs'
import {join} from 'node:path'
import {pathToFileURL} from 'node:url'

import {PICTURE} from '../../e2e/fixtures'
import type {Device} from '../device'
import {SharedObject} from './expoClasses'
import {GRANTED} from './location'

/** Fakes the camera and the photo library. The library holds one photo. On the iPhone, it is a HEIC file. */
export function photoModules({disk, kind, report}: Device) {
  const isIPhone = kind === 'ios'

  function store(folder: string, name: string, content = PICTURE) {
    mkdirSync(join(disk.folder, folder), {recursive: true})
    const file = join(disk.folder, folder, name)
    writeFileSync(file, content)
    return pathToFileURL(file).href
  }

  async function takePhoto(): Promise<ImagePickerResult> {
    const fileName = `${randomUUID()}.jpg`
    const uri = store('cache/ImagePicker', fileName)
    const size = {width: 4032, height: 3024, fileSize: PICTURE.length}
    return {
      canceled: false,
      assets: [{uri, ...size, type: 'image', fileName: isIPhone ? null : fileName, mimeType: 'image/jpeg'}],
    }
  }

  const photo = {
    id: isIPhone ? 'ph://1001/L0/001' : 'content://media/external/images/media/1001',
    filename: isIPhone ? 'IMG_1001.HEIC' : 'IMG_1001.jpg',
  } as AssetMetadata
  // An iPhone gives no file of its library to the app, only the picture.
  if (!isIPhone) store('library', '1001')

  class Query extends SharedObject {
    eq = () => this
    orderBy = () => this
    limit = () => this
    exeForMetadata = async () => [photo]
  }

  return {
    ExpoImageManipulator: {
      manipulate: () => ({
        renderAsync: async () => ({
          saveAsync: async () => ({uri: store('cache/ImageManipulator', `${randomUUID()}.jpg`)}),
          release() {},
        }),
        release() {},
      }),
    },
    ExpoMediaLibrary: {},
    ExpoMediaLibraryNext: {
      getPermissionsAsync: async () => ({...GRANTED, granted: disk.maySeePhotos}),
      async requestPermissionsAsync() {
        if (disk.maySeePhotos) report('The user is asked once more which photos the app may see')
        disk.maySeePhotos = true
        return GRANTED
      },
      Query,
      Asset: SharedObject,
    },
    ExponentImagePicker: {requestCameraPermissionsAsync: async () => GRANTED, launchCameraAsync: takePhoto},
  }
}
