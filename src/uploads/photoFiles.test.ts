import type {DevicePhoto} from '@/platform/photos.types'

import {cameraMap, cameraRollMap, isSamePhoto, workOrdersCameraMap} from './photoFiles'

const photo: DevicePhoto = {path: 'file:///tmp/9A.jpg', mime: 'image/jpeg', width: 40, height: 30}

it.each([
  ['a photo with a name', {filename: 'IMG_1.jpg'}, {name: 'IMG_1.jpg', filename: 'IMG_1.jpg'}],
  ['a photo without one', {}, {name: '9A.jpg', filename: '9A.jpg'}],
  ['its own size', {size: 12, exif: {size: 99}}, {size: 12}],
  ['the size among its metadata', {exif: {size: 99}}, {size: 99}],
  ['no size anywhere', {}, {size: undefined}],
  ['when it was changed', {modificationDate: '1700'}, {lastModified: 1700, timestamp: 1700}],
  ['nothing of when it was changed', {}, {lastModified: 5000, timestamp: 5000}],
])('makes a file of a work order from %s', (_, given, expected) => {
  jest.spyOn(Date, 'now').mockReturnValue(5000)
  expect(workOrdersCameraMap({...photo, ...given})).toMatchObject(expected)
})

it('knows a photo again that was picked in two places, and two photos of one name apart', () => {
  const picked = cameraMap({...photo, filename: 'IMG_1.jpg', size: 12})
  const inRoll = {uri: 'ph://1', filename: 'IMG_1.jpg', width: 40, height: 30}
  const rolled = cameraRollMap({node: {image: inRoll, timestamp: 7, type: 'image/jpeg'}})
  expect(isSamePhoto(picked, rolled)).toBe(true)
  expect(isSamePhoto(picked, {...picked, uri: 'file:///tmp/other.jpg', size: 13})).toBe(false)
  expect(isSamePhoto(rolled, {...rolled, uri: 'ph://2', timestamp: 8})).toBe(false)
})
