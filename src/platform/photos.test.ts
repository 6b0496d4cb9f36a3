import {photos} from './photos'

const folder = [
  {uri: 'taken-before.jpg', size: 9, modificationTime: 99},
  {uri: 'camera-was-closed.jpg', size: 0, modificationTime: 101},
  {uri: 'half-copied.jpg', size: 5, modificationTime: 103},
  {uri: 'taken.jpg', size: 9, modificationTime: 102},
]

jest.mock('expo-file-system', () => {
  class File {
    constructor(file: object | string) {
      Object.assign(this, typeof file === 'string' ? {uri: file, size: 4} : file)
    }
  }
  return {
    File,
    Paths: {},
    Directory: class {
      exists = true
      list = () => folder.map(file => new File(file))
    },
  }
})
jest.mock('expo-image-picker', () => ({getPendingResultAsync: async () => null}))
jest.mock('./copyAsJpeg', () => ({
  copyAsJpeg: async (uri: string) => ({uri: `small-${uri}`, width: 4, height: 3}),
}))

it('finds a photo that was taken while Android had closed the app', async () => {
  expect(await photos.getLostPhotos(100)).toEqual([
    {path: 'small-taken.jpg', mime: 'image/jpeg', size: 4, width: 4, height: 3},
  ])
})
