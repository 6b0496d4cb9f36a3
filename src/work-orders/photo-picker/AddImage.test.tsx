import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {useState} from 'react'
import {FlatList} from 'react-native'
import {Provider} from 'react-redux'

import {mapStateToProps} from '@/components/ConnectedLoadingIndicator'
import {cameraRoll} from '@/platform/cameraRoll'
import {PermissionRefused} from '@/platform/PermissionRefused'
import {photos} from '@/platform/photos'
import root from '@/store'
import type {PhotoUploadFile} from '@/uploads/photoFiles'

import {AddImage} from './AddImage'

jest.mock('@/platform/cameraRoll', () => ({cameraRoll: {getPhotos: jest.fn()}}))
jest.mock('@/platform/fileStore', () => ({fileStore: {}}))
jest.mock('@/platform/photos', () => ({photos: {takePhoto: jest.fn(), choosePhotos: jest.fn()}}))
const getPhotos = jest.mocked(cameraRoll.getPhotos)

const fillRoll = (size: number) =>
  getPhotos.mockImplementation(async count => ({
    entries: Array.from({length: Math.min(size, count)}, (_, index) => ({
      node: {
        image: {uri: `ph://${index}`, filename: `IMG_${index}.jpg`, width: 4, height: 3},
        timestamp: index,
        type: 'image/jpeg',
      },
    })),
    hasNextPage: size > count,
  }))

function Host() {
  const [selected, setSelected] = useState<PhotoUploadFile[]>([])
  return (
    <AddImage
      isVisible
      selectedPhotos={selected}
      addSelectedPhotos={more => setSelected([...selected, ...more])}
      removeSelectedPhoto={photo => setSelected(selected.filter(({uri}) => uri !== photo.uri))}
    />
  )
}

async function open() {
  jest.spyOn(console, 'warn').mockImplementation()
  render(
    <Provider store={root.store}>
      <Host />
    </Provider>,
  )
  await act(async () => {})
}
const press = (name: string) => act(async () => void fireEvent.press(screen.getByLabelText(name)))

const chosen = () =>
  screen.UNSAFE_getByType(AddImage).props.selectedPhotos!.map(({uri}: PhotoUploadFile) => uri)

it('loads 20 more photos of the camera roll at the end of the list, until there are no more', async () => {
  getPhotos.mockClear()
  fillRoll(45)
  await open()
  const list = () => screen.UNSAFE_getByType(FlatList)
  for (const shown of [20, 40, 45, 45]) {
    expect(list().props.data).toHaveLength(shown)
    await act(async () => list().props.onEndReached())
  }
  expect(getPhotos.mock.calls).toEqual([[20], [40], [60]])
})

it('unselects a photo that was chosen in the library if it is tapped in the camera roll', async () => {
  fillRoll(2)
  jest
    .mocked(photos.choosePhotos)
    .mockResolvedValue([
      {path: 'file:///tmp/7.jpg', filename: 'IMG_1.jpg', mime: 'image/jpeg', width: 4, height: 3, size: 9},
    ])
  await open()
  await press('Choose photos')
  await press('Photo 1')
  expect(chosen()).toEqual(['file:///tmp/7.jpg', 'ph://0'])
  await press('Photo 2')
  expect(chosen()).toEqual(['ph://0'])
})

it('shows a message if access to the camera or the photos is denied', async () => {
  getPhotos.mockRejectedValue(new PermissionRefused('photos'))
  jest.mocked(photos.takePhoto).mockRejectedValue(new PermissionRefused('camera'))
  await open()
  screen.getByText(/not allowed to see your photos/)
  await press('Take photo')
  expect(root.store.getState().toast.message.text).toMatch(/not allowed to use the camera/)
})

it('opens the camera only once on a double tap, and again after it was closed', async () => {
  fillRoll(0)
  const takePhoto = jest.mocked(photos.takePhoto).mockReset()
  let closeCamera = () => {}
  takePhoto.mockImplementation(() => new Promise(resolve => (closeCamera = () => resolve(undefined))))
  await open()
  await press('Take photo')
  await press('Take photo')
  expect(takePhoto).toHaveBeenCalledTimes(1)
  await act(async () => closeCamera())
  await press('Take photo')
  expect(takePhoto).toHaveBeenCalledTimes(2)
})

it('blocks the form until the chosen photos are loaded', async () => {
  fillRoll(0)
  const isCovered = () => mapStateToProps(root.store.getState(), {}).isVisible
  let finish = () => {}
  jest
    .mocked(photos.choosePhotos)
    .mockImplementation(() => new Promise(resolve => (finish = () => resolve([]))))
  await open()
  await press('Choose photos')
  expect(isCovered()).toBe(true)
  await act(async () => finish())
  expect(isCovered()).toBe(false)
})
