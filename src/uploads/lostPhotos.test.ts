import {act, renderHook} from '@testing-library/react-native'
import {createElement, type PropsWithChildren} from 'react'
import {Provider} from 'react-redux'

import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {fileStore} from '@/platform/fileStore'
import {photos} from '@/platform/photos'
import root from '@/store'

import {getLocalPhotos} from './localPhotos'
import {recoverLostPhotos, withPhotoRecovery} from './lostPhotos'
import {usePhotoPicker} from './usePhotoPicker'

jest.mock('@/platform/fileStore', () => ({
  fileStore: {
    keepFile: jest.fn(async (_uri, name) => `kept:${name}`),
    findFile: async (name: string) => `kept:${name}`,
  },
}))
jest.mock('@/platform/photos', () => ({
  photos: {
    getLostPhotos: jest.fn(),
    clearTemporary: jest.fn(async () => {}),
    takePhoto: jest.fn(),
    release: () => {},
  },
}))

it('adds a photo to its task even if the phone ended the app while the camera was open', async () => {
  Object.assign(KernelAuthentication, {getUserId: () => 5})
  const place = {workOrderId: 7, taskId: 1, taskTypeId: 2, taskName: 'Guard'}
  void withPhotoRecovery(place, () => new Promise(() => {}))
  await new Promise(setImmediate)

  const taken = {path: 'file:///cache/ImagePicker/a.jpg', mime: 'image/jpeg', width: 1, height: 1}
  jest.mocked(photos.getLostPhotos).mockResolvedValue([taken])
  void Promise.all([recoverLostPhotos(), recoverLostPhotos()])
  const wrapper = ({children}: PropsWithChildren) =>
    createElement(Provider, {store: root.store} as never, children)
  const {result: pick} = renderHook(usePhotoPicker, {wrapper})
  await act(async () => void (await pick.current('camera')))
  expect(await getLocalPhotos(5)).toEqual([expect.objectContaining({...place, userId: 5, name: 'a.jpg'})])
  // The photo's file was in the folder that is emptied, so it had to be copied first.
  const [copied, emptied] = [fileStore.keepFile, photos.clearTemporary].map(
    operation => jest.mocked(operation).mock.invocationCallOrder,
  )
  expect([copied.length, emptied.length]).toEqual([1, 1])
  expect(copied[0]).toBeLessThan(emptied[0])
  // The camera writes the next photo to the same folder, so it had to wait.
  expect(jest.mocked(photos.takePhoto).mock.invocationCallOrder[0]).toBeGreaterThan(emptied[0])
})
