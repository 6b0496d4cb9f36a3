import {act, render} from '@testing-library/react-native'
import {type Ref, useEffect, useImperativeHandle} from 'react'
import {AppState, type AppStateStatus, Dimensions} from 'react-native'

import {CodeCamera} from './codeCamera'

const PLATE = ['1FDNF6AYXKDF04512']

const mockCamera = {isOpen: false, tellReady: () => {}}

/** Behaves like Android's camera: if a picture is requested too early, it never arrives. */
function MockCameraView({ref, onCameraReady = () => {}}: {ref: Ref<object>; onCameraReady?: () => void}) {
  useImperativeHandle(ref, () => ({
    takePictureAsync: () => (mockCamera.isOpen ? Promise.resolve({uri: 'plate'}) : new Promise(() => {})),
  }))
  useEffect(() => {
    mockCamera.tellReady = onCameraReady
  })
  return null
}

jest.mock('expo-camera', () => ({
  CameraView: MockCameraView,
  useCameraPermissions: () => [{granted: true}],
}))
jest.mock('expo-file-system', () => ({File: jest.fn(() => ({delete() {}}))}))
jest.mock('expo-image-manipulator', () => {
  const picture = {
    resize: () => picture,
    renderAsync: async () => picture,
    saveAsync: async () => ({uri: ''}),
  }
  return {ImageManipulator: {manipulate: () => picture}, SaveFormat: {}}
})
jest.mock('expo-text-extractor', () => ({extractTextFromImage: async () => PLATE}))

it('reads printed text once the camera is ready, and only while the app has the whole screen', async () => {
  jest.useFakeTimers()
  AppState.currentState = 'active'
  let tell = (_state: AppStateStatus) => {}
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    tell = listener
    return {remove() {}}
  })
  const goTo = (state: AppStateStatus) => act(() => tell((AppState.currentState = state)))
  const read = jest.fn()
  render(<CodeCamera isTorchOn={false} onBarcodes={() => {}} onAccess={() => {}} onTexts={read} />)
  await act(() => jest.advanceTimersByTimeAsync(3000))
  mockCamera.isOpen = true
  act(() => mockCamera.tellReady())
  await act(() => jest.advanceTimersByTimeAsync(2000))
  expect(read).toHaveBeenCalledWith(PLATE)

  goTo('background')
  read.mockClear()
  await act(() => jest.advanceTimersByTimeAsync(5000))
  expect(read).not.toHaveBeenCalled()
  goTo('active')
  await act(() => jest.advanceTimersByTimeAsync(5000))
  expect(read).not.toHaveBeenCalled()
  act(() => mockCamera.tellReady())
  await act(() => jest.advanceTimersByTimeAsync(2000))
  expect(read).toHaveBeenCalledWith(PLATE)

  const screen = Dimensions.get('screen')
  act(() => Dimensions.set({screen, window: {...screen, width: screen.width / 2}}))
  read.mockClear()
  await act(() => jest.advanceTimersByTimeAsync(5000))
  expect(read).not.toHaveBeenCalled()
})
