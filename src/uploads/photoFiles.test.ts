import type {DevicePhoto} from '@/platform/photos.types'

import {cameraMap, cameraRollMap, isSamePhoto, workOrdersCameraMap} from './photoFiles'

const photo: DevicePhoto = {path: 'file:///tmp/9A.jpg', mime: 'image/jpeg', width: 40, height: 30}

it.each([
  ['uses its file name', {filename: 'IMG_1.jpg'}, {name: 'IMG_1.jpg', filename: 'IMG_1.jpg'}],
  ['uses the path if it has no file name', {}, {name: '9A.jpg', filename: '9A.jpg'}],
  ['uses its own size', {size: 12, exif: {size: 99}}, {size: 12}],
  ['uses the size from the metadata', {exif: {size: 99}}, {size: 99}],
  ['has no size if it is unknown', {}, {size: undefined}],
  ['uses its modification date', {modificationDate: '1700'}, {lastModified: 1700, timestamp: 1700}],
  ['uses the current time if it has no modification date', {}, {lastModified: 5000, timestamp: 5000}],
])('prepares a photo for a work order: %s', (_, given, expected) => {
  jest.spyOn(Date, 'now').mockReturnValue(5000)
  expect(workOrdersCameraMap({...photo, ...given})).toMatchObject(expected)
})

it('recognizes a photo that was picked twice, and separates photos with the same name', () => {
  const picked = cameraMap({...photo, filename: 'IMG_1.jpg', size: 12})
  const inRoll = {uri: 'ph://1', filename: 'IMG_1.jpg', width: 40, height: 30}
  const rolled = cameraRollMap({node: {image: inRoll, timestamp: 7, type: 'image/jpeg'}})
  expect(isSamePhoto(picked, rolled)).toBe(true)
  expect(isSamePhoto(picked, {...picked, uri: 'file:///tmp/other.jpg', size: 13})).toBe(false)
  expect(isSamePhoto(rolled, {...rolled, uri: 'ph://2', timestamp: 8})).toBe(false)
})
