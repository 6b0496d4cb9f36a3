import {ImageManipulator} from 'expo-image-manipulator'
import {launchImageLibraryAsync} from 'expo-image-picker'

import {cameraRoll} from './cameraRoll'
import {openLocalFile} from './localFile'
import {photos} from './photos'

/** The photos in the camera roll, by their addresses. */
const mockRoll: Record<string, {filename: string; type: string}> = {
  'ph://1': {filename: 'IMG_1.HEIC', type: 'image/heic'},
  'ph://2': {filename: 'IMG_2.JPG', type: 'image/jpeg'},
  'content://media/3': {filename: '20260101.heif', type: 'image/heif'},
  'content://media/4': {filename: 'Screenshot.png', type: 'image/png'},
  'ph://broken': {filename: 'IMG_5.HEIC', type: 'image/heic'},
  'ph://6': {filename: 'IMG_6.DNG', type: 'image/x-adobe-dng'},
}

jest.mock('expo-media-library', () => {
  const query = {
    eq: () => query,
    orderBy: () => query,
    limit: () => query,
    exeForMetadata: async () => Object.entries(mockRoll).map(([id, {filename}]) => ({id, filename})),
  }
  return {
    AssetField: {},
    MediaType: {},
    Query: jest.fn(() => query),
    getPermissionsAsync: async () => ({granted: true}),
  }
})
jest.mock('expo-file-system', () => ({
  File: jest.fn((uri: string) => ({
    uri,
    size: 4,
    type: mockRoll[uri]?.type,
  })),
}))
jest.mock('expo-image-manipulator', () => ({ImageManipulator: {manipulate: jest.fn()}, SaveFormat: {}}))
jest.mock('expo-image-picker', () => ({
  launchImageLibraryAsync: jest.fn(),
  UIImagePickerPreferredAssetRepresentationMode: {},
}))

let drawnAtOnce = 0
let mostDrawnAtOnce = 0

beforeEach(() => {
  jest.mocked(ImageManipulator.manipulate).mockImplementation(((uri: string) => ({
    async renderAsync() {
      if (uri === 'ph://broken') throw new Error('No picture')
      mostDrawnAtOnce = Math.max(mostDrawnAtOnce, ++drawnAtOnce)
      await new Promise(setImmediate)
      return {saveAsync: async () => ({uri: `file:///jpeg/${uri}`}), release: () => void drawnAtOnce--}
    },
    release() {},
  })) as never)
})

it('copies photos of an iPhone, and others that browsers cannot show, as JPEG, one at a time', async () => {
  const {entries} = await cameraRoll.getPhotos(9)
  const sent = entries.map(async ({node: {image, type}}) => {
    const file = await openLocalFile(image.uri).catch(error => error.name)
    return [image.filename, type, file.uri ?? file]
  })
  expect(await Promise.all(sent)).toEqual([
    ['IMG_1.jpg', 'image/jpeg', 'file:///jpeg/ph://1'],
    ['IMG_2.jpg', 'image/jpeg', 'file:///jpeg/ph://2'],
    ['20260101.jpg', 'image/jpeg', 'file:///jpeg/content://media/3'],
    ['Screenshot.png', 'image/png', 'content://media/4'],
    ['IMG_5.jpg', 'image/jpeg', 'UnreadablePhoto'],
    ['IMG_6.jpg', 'image/jpeg', 'file:///jpeg/ph://6'],
  ])
  expect(mostDrawnAtOnce).toBe(1)
})

it.each([
  ['20260101.heic', 'image/heic', 'jpeg', '20260101.jpg', 'image/jpeg'],
  ['IMG_1.JPG', 'image/jpeg', 'jpeg', 'IMG_1.JPG', 'image/jpeg'],
  ['Screenshot.png', 'image/png', 'png', 'Screenshot.png', 'image/png'],
])('sends a photo %s (%s), copied as .%s, as %s (%s)', async (fileName, mimeType, ending, filename, mime) => {
  const original = {fileName, mimeType, fileSize: 9}
  const asset = {...original, uri: `file:///cache/ImagePicker/1.${ending}`, width: 4, height: 3}
  jest.mocked(launchImageLibraryAsync).mockResolvedValue({canceled: false, assets: [asset]})
  expect(await photos.choosePhotos()).toEqual([expect.objectContaining({filename, mime, size: 4})])
})
